using Engine.Lua;
using Libraries;
using Protocol.Ciphers;

namespace Client.Common.Files;

/// <summary>The file and cipher classes that scripts can use.</summary>
[LuaClasses(typeof(CFileUtil), typeof(ZVFileUtil), typeof(Coder))]
[LuaClasses(typeof(RC4), Under = "Libraries")]
static partial class FileClasses;
