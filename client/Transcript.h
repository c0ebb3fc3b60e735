// The lines that a played session prints, and the checks on them.
#pragma once

#include <cstddef>
#include <cstdio>
#include <string>
#include <vector>

#include "host/Value.h"

/// True when `line` holds everything that `wanted` names. Numbers and the texts that spell them are alike.
bool isLike(const Value& line, const Value& wanted);

class Transcript {
public:
    /// Lines go to `out` as they come; without one they are only remembered.
    explicit Transcript(std::FILE* out) : out_(out) {}

    void print(const Dictionary& line);
    void error(const std::string& text);
    bool hasErrors() const { return errors_ > 0; }
    /// What was printed until now is the start's: a failed check doesn't repeat it.
    void begin() { begun_ = lines_.size(); }

    /// Each returns what is wrong, or nothing; the next check looks at later lines only. But a `never` that follows an
    /// `expect` looks at everything after the last line that was found, until something is done again.
    std::string expect(const Array& wanted);
    std::string never(const Array& unwanted);

    /// Something is done again: what comes now is a story of its own.
    void act() { found_ = checked_; }

private:
    std::string sinceLastCheck() const;

    std::FILE* out_;
    std::vector<Dictionary> lines_;
    std::size_t checked_ = 0, found_ = 0, begun_ = 0;
    int errors_ = 0;
};
