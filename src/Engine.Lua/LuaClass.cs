namespace Engine.Lua;

/// <summary>What one environment's scripts see of a type. The generated code fills it when a script first asks for a member.</summary>
public sealed unsafe class LuaClass
{
    readonly ClassTable _classes;
    readonly Dictionary<string, LuaMember> _operators = [];
    delegate*<LuaClass, void> _fill;
    LuaMember? _item, _constructor;
    LuaClass? _parent;
    bool _hasTextKeys;

    internal LuaClass(ClassTable classes, Type type, string name, int id, delegate*<LuaClass, void> fill)
    {
        _classes = classes;
        Type = type;
        Name = name;
        Id = id;
        _fill = fill;
    }

    internal Type Type { get; }
    internal string Name { get; }
    internal int Id { get; }
    internal MemberTable Members { get; } = new();
    internal MemberTable Statics { get; } = new();

    /// <summary>Numbers in Lua's registry: the objects' metatable, and the table that stands for the class. 0 while there is none.</summary>
    internal int Metatable, Table;

    /// <summary>For small structs, which lie in Lua's own memory.</summary>
    internal delegate*<void*, object> Box;
    internal delegate*<LuaStack, object, void> PushBoxed;

    // ---- called by generated code

    public void Method(string name, delegate*<LuaStack, int> call) => Members.Own[name] = new($"{Name}:{name}") { Call = call };

    /// <summary>Without a getter the value reads as nil.</summary>
    public void Property(string name, delegate*<LuaStack, int> get, delegate*<LuaStack, int> set) =>
        Members.Own[name] = new($"{Name}.{name}") { Get = get == null ? &Nothing : get, Set = set };

    public void Static(string name, delegate*<LuaStack, int> call) => Statics.Own[name] = new($"{Name}.{name}") { Call = call };

    public void StaticProperty(string name, delegate*<LuaStack, int> get, delegate*<LuaStack, int> set) =>
        Statics.Own[name] = new($"{Name}.{name}") { Get = get == null ? &Nothing : get, Set = set };

    static int Nothing(LuaStack s) => 0;

    /// <summary>Class(a, b)</summary>
    public void New(delegate*<LuaStack, int> call) => _constructor = new(Name) { Call = call };

    /// <summary>obj[key]</summary>
    public void Item(delegate*<LuaStack, int> get, delegate*<LuaStack, int> set, bool hasTextKeys)
    {
        _item = new($"{Name}[]") { Get = get, Set = set };
        _hasTextKeys = hasTextKeys;
    }

    /// <summary>Under the name that Lua has for it: "__add", "__len", "__pairs", "__call". The first one given counts.</summary>
    public void Operator(string name, delegate*<LuaStack, int> call) => _operators.TryAdd(name, new(name) { Call = call });

    // ---- looking up

    internal LuaMember? Constructor
    {
        get
        {
            Fill();
            return _constructor;
        }
    }

    internal LuaMember? Indexer
    {
        get
        {
            Fill();
            return _item ?? _parent?.Indexer;
        }
    }

    bool HasTextKeys => _hasTextKeys || _parent is { HasTextKeys: true };

    /// <summary>A member answers to its name, and to the same with a small first letter; not so where any text may be a key.</summary>
    internal LuaMember? Find(string name, bool isStatic)
    {
        if (FindExactly(name, isStatic) is { } found) return found;
        if (name.Length == 0 || !char.IsAsciiLetterLower(name[0]) || !isStatic && HasTextKeys) return null;
        return FindExactly(char.ToUpperInvariant(name[0]) + name[1..], isStatic);
    }

    LuaMember? FindExactly(string name, bool isStatic)
    {
        Fill();
        return (isStatic ? Statics : Members).Own.GetValueOrDefault(name) ?? _parent?.FindExactly(name, isStatic);
    }

    /// <summary>Those of the nearest class count, so the parent's come first.</summary>
    internal void CollectOperators(Dictionary<string, LuaMember> found)
    {
        Fill();
        _parent?.CollectOperators(found);
        foreach (var (name, member) in _operators) found[name] = member;
    }

    void Fill()
    {
        if (_fill == null) return;
        var fill = _fill;
        _fill = null;
        _parent = _classes.FindParent(Type);
        fill(this);
        if (_parent == null) Members.Own.TryAdd("ToString", new($"{Name}:ToString") { Call = &ClassTable.ToText });
    }
}
