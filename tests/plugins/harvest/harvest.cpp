// A small content plug-in, loaded by the tests as a downloaded package's code is.
extern "C" int crops(int fields) { return fields * 2; }
