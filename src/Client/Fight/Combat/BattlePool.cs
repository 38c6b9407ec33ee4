namespace ZorvGame;

/// <summary>A plain stack of objects that a battle step reuses. The renter resets an object's fields. Main thread only.</summary>
sealed class BattlePool<T>(Func<T> create) where T : class
{
    readonly Stack<T> _free = [];

    public T Rent()
    {
        BattlePools.InUse++;
        return _free.TryPop(out var item) ? item : create();
    }

    public void Return(T item)
    {
        BattlePools.InUse--;
        _free.Push(item);
    }
}
