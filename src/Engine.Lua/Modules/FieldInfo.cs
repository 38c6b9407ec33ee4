namespace Engine.Lua.Modules;

/// <summary>One field of a message type.</summary>
sealed class FieldInfo
{
    public required string Name { get; init; }
    public required int Number { get; init; }
    public required FieldType Type { get; init; }

    /// <summary>The type's name, for message and enum fields.</summary>
    public required string TypeName { get; init; }
    public required bool IsRepeated { get; init; }
    public required bool IsPacked { get; init; }

    /// <summary>Whether senders omit the field when it is 0, so that the decoder must fill in the default.</summary>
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
