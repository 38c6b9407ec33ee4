using Benchmarks.Measuring;
using ZorvGame;

namespace Benchmarks.Core;

/// <summary>A priority queue of 1,000 items, with one insertion for each removal.</summary>
static class FastSorterBenchmark
{
    const int Items = 1000, Turns = 100_000;

    public static void Run()
    {
        var numbers = new int[Items + Turns];
        var random = new Random(1);
        for (var i = 0; i < numbers.Length; i++) numbers[i] = random.Next();

        Ratio.Print("add and take the smallest of 1,000 items, against PriorityQueue", () =>
        {
            var sorter = new FastSorter<int>();
            for (var i = 0; i < Items; i++) sorter.Add(numbers[i]);
            for (var i = Items; i < numbers.Length; i++)
            {
                sorter.Add(numbers[i]);
                sorter.PopMin();
            }
        }, () =>
        {
            var queue = new PriorityQueue<int, int>();
            for (var i = 0; i < Items; i++) queue.Enqueue(numbers[i], numbers[i]);
            for (var i = Items; i < numbers.Length; i++)
            {
                queue.Enqueue(numbers[i], numbers[i]);
                queue.Dequeue();
            }
        });
    }
}
