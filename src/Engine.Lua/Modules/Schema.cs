/*
 * Reads compiled protocol buffer descriptors into message and enum types that Pb looks up by name.
 * Load fills a second Schema first, through ReadFile, ReadMessage, ReadField and ReadEnum, then
 * links fields to the types they name, and merges the result last. Reading and linking are
 * separate because a field may name a type that is described later. Any InvalidDataException on
 * the way leaves the loaded types untouched. The helpers Find and Number scan a message's bytes
 * from the start for one field, so their callers needn't care about field order.
 */
using System.Text;

namespace Engine.Lua.Modules;

/// <summary>The message types that one environment's scripts have loaded, by full name: "game.Hero".</summary>
sealed class Schema
{
    /// <summary>The nesting limit for messages, so that crafted input can't overflow the stack.</summary>
    public const int Deepest = 100;

    /// <summary>
    /// Each nested type repeats the name of the one around it, so long names would let a small descriptor fill the memory.
    /// </summary>
    const int LongestName = 1000;

    /// <summary>
    /// Keys are full names without a leading dot.
    /// </summary>
    readonly Dictionary<string, MessageType> _messages = [];
    readonly Dictionary<string, EnumType> _enums = [];

    /// <summary>
    /// Descriptors write references as ".game.Hero", so the dot is removed before the lookup.
    /// </summary>
    public MessageType? Find(string name) => _messages.GetValueOrDefault(name.TrimStart('.'));

    /// <summary>Loads a compiled descriptor set. If any part is invalid, nothing is loaded.</summary>
    public void Load(ReadOnlySpan<byte> descriptor)
    {
        var read = new Schema();
        var files = new WireReader(descriptor);
        while (files.Next(out var field, out var wire))
        {
            if (field == 1) read.ReadFile(files.ReadBytes());
            else files.Skip(wire);
        }
        foreach (var message in read._messages.Values)
        {
            foreach (var field in message.Fields)
            {
                var name = field.TypeName.TrimStart('.');
                // Types of this descriptor take precedence over those loaded earlier, which serve
                // descriptors that come without their dependencies.
                if (field.Type == FieldType.Enum)
                    field.Enum = read._enums.GetValueOrDefault(name) ?? _enums.GetValueOrDefault(name) ?? throw Missing(field);
                if (field.Type == FieldType.Message) field.Message = read.Find(name) ?? Find(name) ?? throw Missing(field);
            }
        }
        // A type of the same name is replaced, but fields linked by earlier loads keep pointing to
        // the old one.
        foreach (var (name, message) in read._messages) _messages[name] = message;
        foreach (var (name, type) in read._enums) _enums[name] = type;
    }

    static InvalidDataException Missing(FieldInfo field) =>
        new($"The field {field.Name} is a {field.TypeName}, which isn't described: load that first");

    // ---- the numbers below are field numbers of descriptor.proto

    void ReadFile(ReadOnlySpan<byte> bytes)
    {
        var package = "";
        var syntax = "";
        var file = new WireReader(bytes);
        while (file.Next(out var field, out var wire))
        {
            // The dot is added here, so "game." and "Hero" join to "game.Hero", while a file
            // without a package adds nothing.
            if (field == 2) package = Text(file.ReadBytes()) + ".";
            else if (field == 12) syntax = Text(file.ReadBytes());
            else file.Skip(wire);
        }
        // A second pass, because the types need the package and the syntax, and the syntax has a
        // higher field number and usually follows them.
        file = new WireReader(bytes);
        while (file.Next(out var field, out var wire))
        {
            if (field == 4) ReadMessage(file.ReadBytes(), package, syntax == "proto3", 0);
            else if (field == 5) ReadEnum(file.ReadBytes(), package);
            else file.Skip(wire);
        }
    }

    void ReadMessage(ReadOnlySpan<byte> bytes, string space, bool hasDefaults, int depth)
    {
        if (depth == Deepest) throw new InvalidDataException($"Types lie deeper than {depth} in each other");
        var message = new MessageType();
        var name = FullName(space, bytes);
        // Registered under its full name before nested types are read; their names extend it, as
        // in "game.Hero.Item".
        _messages[name] = message;
        var reader = new WireReader(bytes);
        while (reader.Next(out var field, out var wire))
        {
            switch (field)
            {
                case 2: message.Add(ReadField(reader.ReadBytes(), hasDefaults)); break;
                case 3: ReadMessage(reader.ReadBytes(), name + ".", hasDefaults, depth + 1); break;
                case 4: ReadEnum(reader.ReadBytes(), name + "."); break;
                // Field 7 holds the message's options, and field 7 within those is the map entry
                // flag.
                case 7: message.IsMapEntry = Number(reader.ReadBytes(), 7) == 1; break;
                default: reader.Skip(wire); break;
            }
        }
        // Checked after the loop, as fields may come in any order. Pb relies on both being there
        // when it reads and writes maps.
        if (message.IsMapEntry && (message.Find(1) == null || message.Find(2) == null))
            throw new InvalidDataException($"The map entry {name} lacks its key or its value");
    }

    static FieldInfo ReadField(ReadOnlySpan<byte> bytes, bool hasDefaults)
    {
        const int Repeated = 3;
        var type = (FieldType)Number(bytes, 5);
        // A missing type reads as 0 and is refused here too.
        if (type is < FieldType.Double or > FieldType.SInt64 or FieldType.Group)
            throw new InvalidDataException($"The field {Name(bytes)} has the type {type}, which scripts can't use");
        var isRepeated = Number(bytes, 4) == Repeated;
        // The index may be 0, so absence needs a value of its own, -1. Members of ordinary oneofs
        // count as optional as well and stay nil when absent.
        var isOptional = Number(bytes, 9, missing: -1) >= 0;        // a oneof index, which marks proto3 optional fields
        // An absent options field yields empty bytes, so Number falls back to the default of the
        // syntax.
        return new FieldInfo
        {
            Name = Name(bytes),
            Number = (int)Number(bytes, 3),
            Type = type,
            TypeName = Text(Find(bytes, 6)),
            IsRepeated = isRepeated,
            // Repeated numbers are packed by default in proto3. The field's "packed" option overrides the default.
            IsPacked = isRepeated && type is not (FieldType.String or FieldType.Bytes or FieldType.Message)
                && Number(Find(bytes, 8), 2, hasDefaults ? 1 : 0) == 1,
            HasDefault = hasDefaults && !isRepeated && !isOptional && type != FieldType.Message,
        };
    }

    void ReadEnum(ReadOnlySpan<byte> bytes, string space)
    {
        var type = new EnumType();
        _enums[FullName(space, bytes)] = type;
        var reader = new WireReader(bytes);
        while (reader.Next(out var field, out var wire))
        {
            if (field != 2)
            {
                reader.Skip(wire);
                continue;
            }
            var value = reader.ReadBytes();
            // Negative values are stored extended to 64 bits, and the cast restores them. A
            // missing number counts as 0.
            type.Add(Name(value), (int)Number(value, 2));
        }
    }

    /// <summary>
    /// The limit applies to the joined name, so it also bounds what nested types inherit.
    /// </summary>
    static string FullName(string space, ReadOnlySpan<byte> bytes) =>
        space + Name(bytes) is { Length: <= LongestName } name
            ? name
            : throw new InvalidDataException($"A type's name has more than {LongestName} letters");

    /// <summary>
    /// Messages, enums, enum values and fields all keep their name in field 1.
    /// </summary>
    static string Name(ReadOnlySpan<byte> bytes) => Text(Find(bytes, 1));

    static string Text(ReadOnlySpan<byte> bytes) => Encoding.UTF8.GetString(bytes);

    /// <summary>
    /// Returns the first occurrence, or empty bytes if there is none, which Text turns into an
    /// empty string.
    /// </summary>
    static ReadOnlySpan<byte> Find(ReadOnlySpan<byte> bytes, int number)
    {
        var reader = new WireReader(bytes);
        while (reader.Next(out var field, out var wire))
        {
            if (field == number) return reader.ReadBytes();
            reader.Skip(wire);
        }
        return default;
    }

    /// <summary>
    /// Returns the first occurrence. Callers pass `missing` where 0 would be mistaken for a real
    /// value or isn't the default.
    /// </summary>
    static long Number(ReadOnlySpan<byte> bytes, int number, long missing = 0)
    {
        var reader = new WireReader(bytes);
        while (reader.Next(out var field, out var wire))
        {
            if (field == number) return (long)reader.ReadNumber(wire);
            reader.Skip(wire);
        }
        return missing;
    }
}
