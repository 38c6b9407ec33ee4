using System.Reflection;
using System.Reflection.Emit;

namespace ZorvGame;

/// <summary>Moves a value between the text of a cell and one member of a row. A row that is a struct is passed in its box.</summary>
abstract class CellBinding
{
    public abstract void Read(object row, string cell);

    public abstract string Write(object row);
}

/// <summary>An enumeration member is bound as an int.</summary>
sealed class CellBinding<T>(MemberInfo member, Func<string, T> read, Func<T, string>? write) : CellBinding
{
    Action<object, T>? _set;        // compiled at the first read, so that an empty table costs nothing

    public T Get(object row) => (T)(member is FieldInfo field ? field.GetValue(row) : ((PropertyInfo)member).GetValue(row))!;

    public override void Read(object row, string cell) => (_set ??= CompileSetter())(row, read(cell));

    public override string Write(object row) =>
        write != null
            ? write(Get(row))
            : throw new NotSupportedException($"The cell format of {member.DeclaringType!.Name}.{member.Name} has no writer");

    Action<object, T> CompileSetter()
    {
        var owner = member.DeclaringType!;
        var setter = new DynamicMethod("set " + member.Name, null, [typeof(object), typeof(object), typeof(T)], owner, true);
        var code = setter.GetILGenerator();
        code.Emit(OpCodes.Ldarg_1);
        code.Emit(owner.IsValueType ? OpCodes.Unbox : OpCodes.Castclass, owner);
        code.Emit(OpCodes.Ldarg_2);
        if (member is FieldInfo field) code.Emit(OpCodes.Stfld, field);
        else code.Emit(OpCodes.Call, ((PropertyInfo)member).SetMethod!);
        code.Emit(OpCodes.Ret);
        // Binding the unused first argument makes a closed delegate, which is faster to call than one over a static method.
        return setter.CreateDelegate<Action<object, T>>(this);
    }
}
