using System.Runtime.CompilerServices;

namespace ZorvGame;

/// <summary>
/// The objects within one square of the map, by kind and in the order in which they came. The lists are linked through the
/// objects themselves, so that walking from zone to zone allocates nothing.
/// </summary>
sealed class CZone
{
    ByKind _first;
    ByKind _last;
    int _count;

    public bool IsEmpty => _count == 0;

    /// <summary>The zone's objects of one kind, for a foreach. No object may change its zone during that loop.</summary>
    public Objects GetObjList(EThingType kind) => new(_first[(int)kind]);

    public void OnObjectEnter(CObject obj)
    {
        obj.ZoneLink.Zone?.OnObjectLeave(obj);
        var kind = (int)obj.GetClassId();
        obj.ZoneLink = new Link { Zone = this, Previous = _last[kind] };
        if (_last[kind] is { } last) last.ZoneLink.Next = obj;
        else _first[kind] = obj;
        _last[kind] = obj;
        _count++;
    }

    public void OnObjectLeave(CObject obj)
    {
        var link = obj.ZoneLink;
        if (link.Zone != this) return;
        var kind = (int)obj.GetClassId();
        if (link.Previous != null) link.Previous.ZoneLink.Next = link.Next;
        else _first[kind] = link.Next;
        if (link.Next != null) link.Next.ZoneLink.Previous = link.Previous;
        else _last[kind] = link.Previous;
        obj.ZoneLink = default;
        _count--;
    }

    public void Cleanup()
    {
        for (var kind = 0; kind < (int)EThingType.THINGCLASS_MAX; kind++)
            while (_first[kind] is { } obj) OnObjectLeave(obj);
    }

    public struct Link
    {
        public CZone? Zone;
        public CObject? Previous;
        public CObject? Next;
    }

    public struct Objects(CObject? first)
    {
        CObject? _next = first;

        public CObject Current { get; private set; } = null!;

        public readonly Objects GetEnumerator() => this;

        public bool MoveNext()
        {
            if (_next == null) return false;
            Current = _next;
            _next = _next.ZoneLink.Next;
            return true;
        }
    }

    [InlineArray((int)EThingType.THINGCLASS_MAX)]
    struct ByKind
    {
        CObject? _element;
    }
}
