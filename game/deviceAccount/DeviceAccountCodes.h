// The code that carries an account to another device, and the place where one is typed there.
#pragma once

#include <functional>

/// `done` runs when the typed code has brought an account here.
void openDeviceAccountImport(std::function<void()> done);
