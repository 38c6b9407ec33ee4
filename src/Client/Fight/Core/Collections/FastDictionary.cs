namespace ZorvGame;

/// <summary>
/// A fixed-size map that identifies keys only by hash code. It has 4096 slots and no collision handling, so Add can refuse a new key: check
/// its result. Use integer keys, because string hash codes differ from run to run.
/// </summary>
sealed class FastDictionary<TKey, TValue> where TKey : notnull
{
    const int BucketCount = 64;
    const int BucketSize = 64;                   // bits of one word
    const int MaxItems = BucketCount * BucketSize;

    readonly ulong[] bucketAllocation = new ulong[BucketCount];      // one bit for each slot: taken or not
    readonly TValue[] bucketValues = new TValue[MaxItems];
    readonly int[] bucketHashes = new int[MaxItems];

    static int SlotOf(int hashCode) => hashCode & (MaxItems - 1);

    bool IsTaken(int slot) => Shortcuts.GetBit(bucketAllocation[slot / BucketSize], slot);

    bool ConfirmSlot(int slot, int hashCode) => IsTaken(slot) && bucketHashes[slot] == hashCode;

    /// <summary>The key's value; throws if the key is missing. To change a value, remove the key and add it again.</summary>
    public TValue this[TKey key] =>
        TryGetValue(key, out var value) ? value! : throw new IndexOutOfRangeException($"There is no key {key}");

    /// <summary>Returns false, and changes nothing, if the key exists or collides with another key.</summary>
    public bool Add(TKey key, TValue value)
    {
        var hashCode = key.GetHashCode();
        var slot = SlotOf(hashCode);
        if (IsTaken(slot)) return false;
        Shortcuts.SetBitTrue(ref bucketAllocation[slot / BucketSize], slot);
        bucketValues[slot] = value;
        bucketHashes[slot] = hashCode;
        return true;
    }

    public bool Remove(TKey key)
    {
        var hashCode = key.GetHashCode();
        var slot = SlotOf(hashCode);
        if (!ConfirmSlot(slot, hashCode)) return false;
        Shortcuts.SetBitFalse(ref bucketAllocation[slot / BucketSize], slot);
        return true;
    }

    public bool TryGetValue(TKey key, out TValue? output)
    {
        var hashCode = key.GetHashCode();
        var slot = SlotOf(hashCode);
        var found = ConfirmSlot(slot, hashCode);
        output = found ? bucketValues[slot] : default;
        return found;
    }

    public bool ContainsKey(TKey key) => TryGetValue(key, out _);
}
