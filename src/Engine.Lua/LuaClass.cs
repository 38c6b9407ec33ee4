namespace Engine.Lua;

/// <summary>One type as an environment's scripts see it. The generated code adds its members when a script first looks one up.</summary>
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

    /// <summary>Registry references to the objects' metatable and to the class table. 0 until they are created.</summary>
    internal int Metatable, Table;

    /// <summary>The registry reference of a [DistinctInLua] enum's values, by number.</summary>
    internal int Values;

    /// <summary>Boxing helpers for structs that are stored inline in Lua userdata.</summary>
    internal delegate*<void*, object> Box;
    internal delegate*<LuaStack, object, void> PushBoxed;

    // ---- called by generated code

    /// <param name="needs">See LuaMember.Needs.</param>
    public void Method(string name, delegate*<LuaStack, int> call, string needs = "") =>
        Members.Own[name] = new($"{Name}:{name}") { Call = call, Needs = needs };

    /// <summary>Adds a property. Without a getter it reads as nil.</summary>
    public void Property(string name, delegate*<LuaStack, int> get, delegate*<LuaStack, int> set) =>
        Members.Own[name] = new($"{Name}.{name}") { Get = get == null ? &Nothing : get, Set = set };

    public void Static(string name, delegate*<LuaStack, int> call, string needs = "") =>
        Statics.Own[name] = new($"{Name}.{name}") { Call = call, Needs = needs };

    public void StaticProperty(string name, delegate*<LuaStack, int> get, delegate*<LuaStack, int> set) =>
        Statics.Own[name] = new($"{Name}.{name}") { Get = get == null ? &Nothing : get, Set = set };

    static int Nothing(LuaStack s) => 0;

    /// <summary>Sets the constructor, which scripts call as Class(a, b).</summary>
    public void New(delegate*<LuaStack, int> call, string needs = "") => _constructor = new(Name) { Call = call, Needs = needs };

    /// <summary>Sets the indexer, which scripts use as obj[key].</summary>
    public void Item(delegate*<LuaStack, int> get, delegate*<LuaStack, int> set, bool hasTextKeys)
    {
        _item = new($"{Name}[]") { Get = get, Set = set };
        _hasTextKeys = hasTextKeys;
    }

    /// <summary>Adds a metamethod such as "__add", "__len", "__pairs" or "__call". If a name is added twice, the first wins.</summary>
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

    /// <summary>Finds a member. A lower-case first letter also matches, unless the class has an indexer with string keys.</summary>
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

    /// <summary>Collects the metamethods. The base class's are added first, so that derived ones override them.</summary>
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
