namespace Launcher;

/// <summary>Counts in the terminal: "Making pictures: 340 of 900". The line is written over itself. Thread-safe.</summary>
sealed class ProgressLine(string task)
{
    const int Pause = 200;          // milliseconds between two counts

    readonly Lock _gate = new();
    int _shown;
    long _next;

    public void Show(int done, int all)
    {
        lock (_gate)
        {
            // The threads that work may tell their counts in another order.
            if (done <= _shown || Environment.TickCount64 < _next && done < all) return;
            _shown = done;
            _next = Environment.TickCount64 + Pause;
            Console.Error.Write($"\r{task}: {done} of {all}{(done == all ? "\n" : "")}");
        }
    }
}
