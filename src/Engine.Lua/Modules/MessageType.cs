namespace Engine.Lua.Modules;

sealed class MessageType
{
    readonly Dictionary<int, FieldInfo> _byNumber = [];

    public List<FieldInfo> Fields { get; } = [];

    /// <summary>Whether the type is a map entry: field 1 is the key and field 2 the value.</summary>
    public bool IsMapEntry { get; set; }

    public void Add(FieldInfo field)
    {
        Fields.Add(field);
        _byNumber[field.Number] = field;
    }

    public FieldInfo? Find(int number) => _byNumber.GetValueOrDefault(number);
}
