namespace Engine.Lua.Modules;

/// <summary>One field of a message type.</summary>
sealed class FieldInfo
{
    public required string Name { get; init; }
    public required int Number { get; init; }
    public required FieldType Type { get; init; }

    /// <summary>Of a message or an enumeration.</summary>
    public required string TypeName { get; init; }
    public required bool IsRepeated { get; init; }
    public required bool IsPacked { get; init; }

    /// <summary>The sender leaves it out where it is 0, so a reader puts that back.</summary>
    public required bool HasDefault { get; init; }

    public MessageType? Message { get; set; }
    public EnumType? Enum { get; set; }

    public int Wire => Type switch
    {
        FieldType.Double or FieldType.Fixed64 or FieldType.SFixed64 => WireReader.Fixed64,
        FieldType.Float or FieldType.Fixed32 or FieldType.SFixed32 => WireReader.Fixed32,
        FieldType.String or FieldType.Bytes or FieldType.Message => WireReader.Bytes,
        _ => WireReader.Varint,
    };
}
