namespace Engine.Lua.Modules;

/// <summary>The protocol buffer field types, numbered as in descriptors.</summary>
enum FieldType
{
    Double = 1, Float, Int64, UInt64, Int32, Fixed64, Fixed32, Bool, String, Group, Message, Bytes, UInt32, Enum, SFixed32,
    SFixed64, SInt32, SInt64,
}
