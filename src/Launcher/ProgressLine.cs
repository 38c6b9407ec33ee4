namespace Launcher;

/// <summary>
/// Counts in the terminal: "Making pictures: 34 %". The next output is written over the line. A task that ends soon gets none.
/// Thread-safe.
/// </summary>
sealed class ProgressLine(string task)
{
    // In milliseconds: before the first count, and between two.
    const int Patience = 2000, Pause = 200;

    readonly Lock _gate = new();
    int _shown;
    long _next = Environment.TickCount64 + Patience;

    public void Show(int done, int all)
    {
        lock (_gate)
        {
            // The threads that work may tell their counts in another order.
            var isLast = done == all && _shown > 0;
            if (done <= _shown || Environment.TickCount64 < _next && !isLast) return;
            _shown = done;
            _next = Environment.TickCount64 + Pause;
            Console.Error.Write($"{task}: {100L * done / all} %{(isLast ? '\n' : '\r')}");
        }
    }
}
