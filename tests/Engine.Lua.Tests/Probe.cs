/*
 * Gives the test scripts a C# side to call. Many methods of Probe return their argument unchanged,
 * so a test sees what the conversion to C# and back made of it; overloads return a text that names
 * the one chosen. Animal, Pet and Dog provide inherited, overridden and added members. The
 * attributes on TestClasses decide which classes scripts can reach by name. Pet is left out there,
 * and so is Animal's Train.
 */
using System.Numerics;
using System.Runtime.CompilerServices;

namespace Engine.Lua.Tests;

public enum Mood { Calm = 1, Angry = 200 }

/// <summary>
/// Bit 40 lies outside 32 bits, so a conversion by way of int would lose it.
/// </summary>
[Flags]
public enum Flags64 : long { Top = 1L << 40 }

/// <summary>
/// The attribute keeps its values apart from numbers in Lua: Flat is 1 in C#, but a script finds
/// Shape.Flat ~= 1.
/// </summary>
[DistinctInLua]
public enum Shape { Round, Flat }

public delegate int? Asker();

public delegate string Speaker(int times, out int spoken);

/// <summary>The C# methods that the test scripts call.</summary>
public static class Probe
{
    public static int Int(int v) => v;
    public static uint UInt(uint v) => v;
    public static byte Byte(byte v) => v;
    public static long Long(long v) => v;
    public static ulong ULong(ulong v) => v;
    public static float Float(float v) => v;
    public static double Double(double v) => v;
    public static bool Bool(bool v) => v;
    public static char Char(char v) => v;
    public static int? Maybe(int? v) => v;
    public static string? Text(string? v) => v;
    public static byte[] Bytes(byte[] v) => v;
    public static Mood Mood(Mood v) => v;
    public static Flags64 Flags(Flags64 v) => v;
    public static Vector3 Vector(Vector3 v) => v;
    public static object? Any(object? v) => v;
    public static int Length(string? v) => v!.Length;
    /// <summary>
    /// Shows which .NET type a Lua value takes when the parameter is only object.
    /// </summary>
    public static string TypeOf(object? v) => v?.GetType().Name ?? "null";
    public static int[] Array(int[] v) => v;
    public static List<string> List(List<string> v) => v;
    public static Dictionary<string, float> Map(Dictionary<string, float> v) => v;
    public static Type Class(Type v) => v;
    public static int Sum(params int[] values) => values.Sum();
    public static int Count(params object?[] values) => values.Length;
    /// <summary>
    /// The result tells which defaults were used: WithDefault(1) gives 1 + 7 + 5 = 13, the 5 being
    /// the length of "seven".
    /// </summary>
    public static int WithDefault(int a, int b = 7, string text = "seven") => a + b + text.Length;

    public static void Work(int milliseconds)
    {
        // Keeps the thread busy instead of sleeping. Zero or less ends at once.
        for (var end = Environment.TickCount64 + milliseconds; Environment.TickCount64 < end;) { }
    }

    /// <summary>
    /// Has an out and a ref parameter beside its result. If the text is no number, value is 0 and
    /// the result false, but tries has still gone up by one.
    /// </summary>
    public static bool Parse(string text, out int value, ref int tries)
    {
        tries++;
        return int.TryParse(text, out value);
    }

    // Each overload returns a name that shows which one was chosen.
    public static string Set(string key, string value) => "text";
    public static string Set(string key, byte[] value) => "bytes";
    public static string Set(string key, int value) => "int";
    public static string Set(string key, long value) => "long";
    public static string Set(string key, float value) => "float";
    public static string Set(string key, bool value) => "bool";
    public static string Set(string key, LuaTable value) => "table";
    public static string Set(string key, Action value) => "function";
    public static string Set(string key, Animal value) => "Animal";
    /// <summary>
    /// A Dog also fits the overloads for Animal and object, so this one is chosen only if the
    /// closest class wins.
    /// </summary>
    public static string Set(string key, Dog value) => "Dog";
    public static string Set(string key, Vector3 value) => "Vector3";
    /// <summary>
    /// Takes what no other overload fits, such as the HttpClient from Unlisted.
    /// </summary>
    public static string Set(string key, object value) => "object";
    public static string Set(string key) => "nothing";

    public static string Label(string text, Animal? owner) => "text";
    public static string Label(string[] texts, Animal? owner) => "texts";
    public static string Label(int number, bool isShown) => "number";

    public static string Make(Shape shape) => $"{shape} shape";
    public static string Make(int number) => $"number {number}";
    public static Shape Flat => Shape.Flat;

    public static void Throw(string text) => throw new InvalidOperationException(text);
    /// <summary>
    /// Returns the function's first result, or null if it has none.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]          // a test looks for it in a stack
    public static object? Call(LuaFunction f) => f.Call().FirstOrDefault();
    public static void Collect() => GC.Collect();
    /// <summary>
    /// The speaker runs before spoken is read, so the out value is already set: "hi" and 2 give
    /// "hi2".
    /// </summary>
    public static string? Speak(Speaker speaker, int times) => speaker(times, out var spoken) + spoken;
    public static int AskOrMinusOne(Asker asker) => asker() ?? -1;
    public static Func<int, int> Doubler => x => x * 2;
    /// <summary>
    /// HttpClient isn't among the classes listed on TestClasses, so scripts get an object of a
    /// class they don't know.
    /// </summary>
    public static object Unlisted => new HttpClient();
    /// <summary>
    /// Static, like Counter, so a value stays after the script that set it and is visible to the
    /// next one.
    /// </summary>
    public static Action? Callback;
    public static int Counter { get; set; }
    public const int Limit = 12;
    /// <summary>
    /// Has no getter; what was written shows in Counter.
    /// </summary>
    public static int WriteOnly { set => Counter = value; }
}

public class Animal : IDisposable
{
    public string Name = "";
    public int Legs { get; set; } = 4;
    public int Age { get; private set; } = 3;
    public Vector3 Place { get; set; }
    public Func<Animal, string>? OnCall;
    public virtual string Sound() => "...";
    public virtual string Eat(string food) => $"eats {food}";
    /// <summary>
    /// Not overridden in Dog, so Eat(2.5) on a dog must still find it among the inherited
    /// overloads.
    /// </summary>
    public string Eat(float grams) => $"eats {grams} g";
    public string Train(string command) => command;
    public string Greet(string word, Animal other) => $"{word} {other.Name}";
    public string Greet(string word, string other) => $"{word} {other.Trim()}";
    /// <summary>
    /// Gives an empty text both if OnCall isn't set and if it returns null.
    /// </summary>
    public string Call() => OnCall?.Invoke(this) ?? "";
    public void Dispose() => GC.SuppressFinalize(this);
}

public sealed class Dog(string name) : Pet(name)
{
    public override string Sound() => "woof";
    public override string Eat(string food) => $"wolfs {food}";
    /// <summary>
    /// A script's Eat() ends here with null and false, giving "chews " with nothing after it.
    /// Eat('bones') goes to the override above, which needs no argument filled in.
    /// </summary>
    public string Eat(string food, bool quickly) => $"{(quickly ? "bolts" : "chews")} {food}";
    /// <summary>
    /// An overload beside Animal's Train(string), not an override. Scripts reach only this one.
    /// </summary>
    public string Train(int hours) => $"{hours} hours";
    public override string ToString() => $"dog {Name}";
    public string ToString(bool loud) => loud ? "DOG" : ToString();
    public sealed class Toy
    {
        public int Size = 2;
    }
}

public sealed class Kennel(string[] names)
{
    /// <summary>
    /// Keeps only the count, which is enough to show that a Lua table arrived as an array of the
    /// right length.
    /// </summary>
    public int Places = names.Length;
}

/// <summary>Not listed for scripts: its members are visible on Dog, but the class itself is not.</summary>
public abstract class Pet : Animal
{
    /// <summary>
    /// Name belongs to Animal, which has no constructor for it, so Dog passes its name through
    /// here.
    /// </summary>
    protected Pet(string name) => Name = name;
    public string Owner { get; set; } = "nobody";
}


[LuaClasses(typeof(Animal), Except = "Train")]
[LuaClasses(typeof(Probe), typeof(Dog), typeof(Dog.Toy), typeof(Kennel), typeof(Mood), typeof(Shape), typeof(Func<string>),
    typeof(Func<double, double, double>), typeof(Func<int?>))]
[LuaClasses(typeof(Flags64), Under = "deep.space")]
static partial class TestClasses;
