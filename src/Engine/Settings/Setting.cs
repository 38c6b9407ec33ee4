using System.Reflection;
using System.Reflection.Emit;
using System.Runtime.CompilerServices;
using System.Text.Json;
using Engine.Content;
using Engine.Objects;

namespace Engine.Settings;

/// <summary>A field or property that templates can set and that is copied with its object.</summary>
abstract class Setting(string name)
{
    public string Name { get; } = name;

    public abstract object? GetBoxed(object owner);

    public abstract void Copy(object from, object to, TreeCopier copier);

    /// <summary>Sets the member from JSON. Throws a FormatException that says what is wrong with the value.</summary>
    public abstract void Read(object target, JsonElement json, TemplateReader? template);

    /// <summary>Throws like Read, but sets and loads nothing.</summary>
    public abstract void Check(JsonElement json, IReferenceCheck references);

    public static Setting Of(MemberInfo member)
    {
        var type = member is FieldInfo field ? field.FieldType : ((PropertyInfo)member).PropertyType;
        return (Setting)Activator.CreateInstance(typeof(Setting<,>).MakeGenericType(member.DeclaringType!, type), member)!;
    }
}

abstract class Setting<TValue>(string name) : Setting(name)
{
    public abstract TValue Get(object owner);

    public abstract void Set(object owner, TValue value);

    public sealed override object? GetBoxed(object owner) => Get(owner);
}

/// <summary>Reads and writes the member through typed delegates, so that copying boxes nothing.</summary>
sealed class Setting<TOwner, TValue> : Setting<TValue> where TOwner : class
{
    readonly Func<TOwner, TValue> _get;
    readonly Action<TOwner, TValue> _set;
    readonly ValueFormat<TValue> _format = ValueFormats.Get<TValue>();
    readonly MemberInfo _member;
    readonly bool _isPlain;

    public Setting(MemberInfo member) : base(member.Name)
    {
        _member = member;
        _isPlain = _format.IsPlain;
        if (member is PropertyInfo property)
        {
            _get = property.GetGetMethod(true)!.CreateDelegate<Func<TOwner, TValue>>();
            _set = property.GetSetMethod(true)?.CreateDelegate<Action<TOwner, TValue>>()
                ?? throw new NotSupportedException($"{typeof(TOwner).Name}.{member.Name} is a setting, so it needs a setter");
            return;
        }
        var field = (FieldInfo)member;
        var getter = new DynamicMethod("get " + field.Name, typeof(TValue), [typeof(TOwner)], typeof(TOwner), true);
        var code = getter.GetILGenerator();
        code.Emit(OpCodes.Ldarg_0);
        code.Emit(OpCodes.Ldfld, field);
        code.Emit(OpCodes.Ret);
        _get = getter.CreateDelegate<Func<TOwner, TValue>>();
        var setter = new DynamicMethod("set " + field.Name, null, [typeof(TOwner), typeof(TValue)], typeof(TOwner), true);
        code = setter.GetILGenerator();
        code.Emit(OpCodes.Ldarg_0);
        code.Emit(OpCodes.Ldarg_1);
        code.Emit(OpCodes.Stfld, field);
        code.Emit(OpCodes.Ret);
        _set = setter.CreateDelegate<Action<TOwner, TValue>>();
    }

    // The unchecked casts are safe, because callers get the setting from the SettingTable of the owner's class.
    public override TValue Get(object owner) => _get(Unsafe.As<TOwner>(owner));

    public override void Set(object owner, TValue value) => _set(Unsafe.As<TOwner>(owner), value);

    public override void Copy(object from, object to, TreeCopier copier)
    {
        var value = Get(from);
        Set(to, _isPlain ? value : _format.Copy(value, copier));
    }

    public override void Read(object target, JsonElement json, TemplateReader? template)
    {
        RefuseNull(json);
        _set((TOwner)target, _format.ReadOrNull(json, template));
    }

    public override void Check(JsonElement json, IReferenceCheck references)
    {
        RefuseNull(json);
        _format.CheckOrNull(json, references);
    }

    /// <summary>
    /// A file may give null, as the value or as an item of its list, only where the member's type has a "?" or refers to an engine object.
    /// </summary>
    void RefuseNull(JsonElement json)
    {
        if (typeof(TValue).IsValueType) return;
        var isList = json.ValueKind == JsonValueKind.Array;
        if (isList ? json.EnumerateArray().All(static item => item.ValueKind != JsonValueKind.Null) : json.ValueKind != JsonValueKind.Null)
            return;

        var context = new NullabilityInfoContext();
        var declared = _member is FieldInfo field ? context.Create(field) : context.Create((PropertyInfo)_member);
        if (isList) declared = declared.ElementType ?? declared.GenericTypeArguments.FirstOrDefault();
        if (declared is { ReadState: NullabilityState.NotNull } && !declared.Type.IsAssignableTo(typeof(EngineObject)))
            throw new FormatException(isList ? "can't hold null" : "can't be null");
    }
}
