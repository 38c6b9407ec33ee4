/*
 * Works out the sizes and offsets of C types, by which CValue later slices its memory. Larger
 * types are built from finished smaller ones, so a size is fixed on creation. Item marks an array
 * and Fields a structure; a type with neither is a number.
 */
namespace Engine.Lua.Modules;

/// <summary>A type as C lays it out in memory: a number, an array or a structure.</summary>
sealed class CType
{
    public required string Name { get; init; }
    public required int Size { get; init; }
    public required int Alignment { get; init; }

    // ---- numbers

    public bool IsNumber => Item == null && Fields == null;
    public bool IsSigned { get; private init; }
    public bool IsFloat { get; private init; }
    public bool IsBool { get; private init; }

    public static CType Number(string name, int size, bool isSigned = true, bool isFloat = false) =>
        new() { Name = name, Size = size, Alignment = size, IsSigned = isSigned, IsFloat = isFloat, IsBool = name == "bool" };

    // ---- arrays

    public CType? Item { get; private init; }
    public int Count { get; private init; }

    /// <summary>
    /// Puts the new length before existing ones, because the outermost is added last:
    /// int[3].ArrayOf(2) is named int[2][3]. A size beyond int throws OverflowException.
    /// </summary>
    public CType ArrayOf(int count) =>
        new()
        {
            Name = Item == null ? $"{Name}[{count}]" : Name.Insert(Name.IndexOf('['), $"[{count}]"),
            Size = checked(Size * count), Alignment = Alignment, Item = this, Count = count
        };

    // ---- structures

    public List<(string Name, CType Type, int Offset)>? Fields { get; private init; }

    /// <summary>
    /// Rounds the total size up as well, so that fields stay aligned in an array of structures:
    /// char, int, char lie at 0, 4 and 8, and the size is 12, not 9.
    /// </summary>
    public static CType Structure(string name, List<(string Name, CType Type)> fields)
    {
        var placed = new List<(string, CType, int)>();
        var end = 0;
        var alignment = 1;
        foreach (var (field, type) in fields)
        {
            var offset = Align(end, type.Alignment);
            placed.Add((field, type, offset));
            end = checked(offset + type.Size);
            alignment = Math.Max(alignment, type.Alignment);
        }
        return new() { Name = name, Size = Align(end, alignment), Alignment = alignment, Fields = placed };
    }

    static int Align(int offset, int alignment) => checked(offset + alignment - 1) / alignment * alignment;
}
