namespace Testing;

/// <summary>
/// Passes log lines to the console, which the test runner captures for each test. A thread that logs after its test has ended would get
/// an exception from there, and end the whole test program; its lines are dropped instead.
/// </summary>
sealed class LateLines : StringWriter
{
    public override void WriteLine(string? value)
    {
        try
        {
            Console.Error.WriteLine(value);
        }
        catch (InvalidOperationException)
        {
        }
    }
}
