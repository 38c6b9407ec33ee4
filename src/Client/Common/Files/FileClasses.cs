using Engine.Lua;
using Libraries;
using Protocol.Ciphers;

namespace Client.Common.Files;

/// <summary>The file and cipher classes that scripts can use.</summary>
[LuaClasses(typeof(ZVFileUtil), typeof(Coder))]
[LuaClasses(typeof(CFileUtil), Except = "CompressDirectory CopyDirectory")]
[LuaClasses(typeof(RC4), Under = "Libraries")]
static partial class FileClasses;
