// Sheets and modules by their paths, for the host and for downloaded content.
#pragma once

#include <string>
#include <string_view>

/// Adds the frames of a sheet description. An empty path does nothing, here and below.
void loadLuaResource(const std::string& sheet);
/// Takes the frames of "SHEET.plist" and the texture "SHEET.pvr.ccz" away.
void releaseLuaResource(const std::string& sheet);
/// The same for sheets whose colours and transparency lie in two textures, `res` telling their size.
void releaseLuaResourceForAndroid(const std::string& sheet, const std::string& res);
/// Loads or releases one of the host's numbered bundles.
void loadCommonResource(int index, bool load);

/// True when the module "a.b" is loaded, or lies under `path`. Code of a package needs more than that: see
/// ContentPackage.h.
bool checkModule(const std::string& path, std::string_view libname);
