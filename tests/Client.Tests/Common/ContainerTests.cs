using Client.Common.Containers;
using Client.Net.Connections;
using Testing;
using Xunit;
using ZorvGame;

namespace Client.Tests.Common;

public class ContainerTests : Headless
{
    [Fact]
    public void Safe_queue_refuses_beyond_its_limit()
    {
        var queue = new SafeQueue<string>();
        Assert.Null(queue.Pop());
        Assert.Equal([true, true, true, false], new[] { "a", "b", "c", "d" }.Select(t => queue.LimitPush(t, 3)));
        Assert.Equal(("a", 2), (queue.Pop(), queue.Count));
        Assert.True(queue.LimitPush("d", 3));
        queue.Clear();
        Assert.Null(queue.Pop());
    }

    [Fact]
    public void A_pool_counts_what_it_made_and_lent()
    {
        var pool = new Client.Common.Containers.ObjectPool<List<int>>(list => list.Add(1), null);
        var first = pool.Get();
        var second = pool.Get();
        pool.Release(first);
        Assert.Equal((2, 1, 1, 1), (pool.countAll, pool.countActive, pool.countInactive, second.Count));
    }

    [Fact]
    public void A_list_given_back_twice_is_lent_once()
    {
        Expect("already released to pool");
        var list = ListPool<long>.Get();
        list.Add(1);
        ListPool<long>.Release(list);
        ListPool<long>.Release(list);
        Assert.Same(list, ListPool<long>.Get());
        Assert.Empty(list);
        Assert.NotSame(list, ListPool<long>.Get());
    }

    [Fact]
    public void Fast_sorter_keeps_order_at_both_ends()
    {
        var random = new Random(1);
        var sorter = new FastSorter<int>();
        var expected = new List<int>();
        for (var i = 0; i < 20_000; i++)
        {
            var grows = i / 1000 % 2 == 0;
            if (expected.Count == 0 || random.Next(10) < (grows ? 7 : 3))
            {
                var item = random.Next(500);
                sorter.Add(item);
                var place = expected.BinarySearch(item);
                expected.Insert(place < 0 ? ~place : place, item);
            }
            else
            {
                var end = random.Next(2) == 0 ? 0 : expected.Count - 1;
                Assert.Equal((expected[0], expected[^1]), (sorter.PeekMin(), sorter.PeekMax()));
                Assert.Equal(expected[end], end == 0 ? sorter.PopMin() : sorter.PopMax());
                expected.RemoveAt(end);
            }
            Assert.Equal(expected.Count, sorter.Count);
        }
        sorter.Clear();
        Assert.Throws<IndexOutOfRangeException>(() => sorter.PopMin());

        var days = new FastSorter<DayOfWeek>();
        days.Add(DayOfWeek.Friday);
        days.Add(DayOfWeek.Monday);
        Assert.Equal(DayOfWeek.Monday, days.PeekMin());
    }

    [Fact]
    public void Better_list_sorts_every_order_of_seven()
    {
        foreach (var order in Permutations([1, 2, 3, 4, 5, 6, 7]))
        {
            var list = new ZorvGame.BetterList<int>();
            foreach (var item in order) list.Add(item);
            list.Sort((left, right) => left / 2 - right / 2);           // 2 and 3 are equal, and so on
            Assert.Equal(order.OrderBy(i => i / 2), list.ToArray()!);
        }
    }

    static IEnumerable<int[]> Permutations(int[] items) => items.Length == 0
        ? [[]]
        : items.SelectMany(first => Permutations([.. items.Where(i => i != first)]).Select(rest => (int[])[first, .. rest]));

    [Fact]
    public void Better_list_grows_from_nothing()
    {
        var list = new ZorvGame.BetterList<string>();
        Assert.Equal((null, 0, false), (list.Pop(), list.RemoveAt(0), list.Contains("a")));
        Assert.Null(list[0]);
        Assert.Equal((32, 0), (list.buffer!.Length, list.Count));
        list[0] = "a";
        list.Insert(-1, "c");
        list.Insert(1, "b");
        Assert.Throws<IndexOutOfRangeException>(() => list[4] = "e");
        Assert.True(list.Remove("a"));
        Assert.False(list.Remove("a"));
        Assert.Equal(["b", "c", null], list.buffer[..3]);
        Assert.Equal(["b", "c"], list.ToArray()!);
        list.Clear();
        Assert.Null(list.ToArray());
    }

    [Fact]
    public void Fast_list_as_described()
    {
        var list = new FastList<string>();
        list.AddRange("a b c d e f g".Split(' '));
        Assert.Equal(8, list.Capacity);
        list.AddRange(list);
        Assert.Equal((14, 16), (list.Count, list.Capacity));
        list.RemoveAt(1);
        Assert.Equal(("a", "c", "g"), (list[0], list[1], list[13]));
        Assert.True(list.Remove("g"));
        Assert.Equal($"{typeof(FastList<string>)}: a, c, d, e, f, a, b, c, d, e, f, g", list.ToString());

        var copy = new FastList<string>(list);
        copy.Reverse();
        Assert.Equal("g f e d c b a f e d c a".Split(' '), copy.ToArray());
        var small = new FastList<string>(0);
        small.Add("x");
        copy.CopyTo(small);
        Assert.Equal((12, small.innerArray.Length), (small.Count, small.Capacity));
        list.Enumerate(small);
        Assert.Equal(list.ToArray(), small);

        var array = new[] { 1, 2, 3 };
        new FastList<int>(array).Clear();
        Assert.Equal([0, 0, 0], array);
        Assert.Throws<IndexOutOfRangeException>(() => list.AddRange(["a"], 1, 1));
    }

    [Fact]
    public void Fast_dictionary_has_one_slot_for_a_hash_code()
    {
        var map = new FastDictionary<int, string>();
        Assert.Equal([true, false, false, true, true], new[] { 5, 5, 4101, -1, 64 }.Select(key => map.Add(key, $"{key}")));
        Assert.Equal(("5", "-1", "64"), (map[5], map[-1], map[64]));
        Assert.False(map.ContainsKey(4101));
        Assert.Throws<IndexOutOfRangeException>(() => map[4101]);
        Assert.Equal([false, true, false], new[] { 4101, 5, 5 }.Select(map.Remove));
        Assert.True(map.Add(4101, "new"));
        Assert.False(map.TryGetValue(5, out _));
    }

    sealed class Picky(string suits) : ZorvGame.ObjectPool<List<string>>.IObject
    {
        public List<string> Create() => ["made"];
        public bool Find(List<string> t) => t.Contains(suits);
    }

    [Fact]
    public void Fight_pool_rents_the_oldest_or_the_one_that_suits()
    {
        Expect("[E]::Returning Null object in ObjectPoolSystem.Collections.Generic.List");
        Expect("! Count=1024");
        List<string> a = ["a"], b = ["b"];
        foreach (var item in new[] { a, b, b, null }) ZorvGame.ObjectPool<List<string>>.Return(item!);
        Assert.Equal(["made"], ZorvGame.ObjectPool<List<string>>.Rent(new Picky("c")));
        Assert.Same(b, ZorvGame.ObjectPool<List<string>>.Rent(new Picky("b")));
        Assert.Same(a, ZorvGame.ObjectPool<List<string>>.Rent());
        for (var i = 0; i < 1024; i++) Assert.Empty(ZorvGame.ObjectPool<List<string>>.Rent());
    }
}
