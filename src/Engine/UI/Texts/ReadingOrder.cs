namespace Engine.UI.Texts;

/// <summary>Puts the units of a line into visual order when it contains Arabic or Hebrew. The base direction is left to right.</summary>
static class ReadingOrder
{
    static int[] s_order = new int[64];

    /// <summary>Returns the units' indices from left to right, valid until the next call.</summary>
    public static ReadOnlySpan<int> Sort(string text, ReadOnlySpan<MeasuredUnit> units, int first, int end)
    {
        if (s_order.Length < end - first) s_order = new int[end - first];
        var order = s_order.AsSpan(0, end - first);
        for (var i = first; i < end; i++) order[i - first] = i;
        for (var i = first; i < end; i++)
        {
            if ((units[i].Kinds & UnitKinds.RightToLeft) == 0) continue;
            var runEnd = RunEnd(text, units, i, end);
            order[(i - first)..(runEnd - first)].Reverse();
            TurnNumbersBack(text, order[(i - first)..(runEnd - first)]);
            i = runEnd;
        }
        return order;
    }

    /// <summary>The end of a right-to-left run: just after its last unit before the next left-to-right letter.</summary>
    static int RunEnd(string text, ReadOnlySpan<MeasuredUnit> units, int from, int end)
    {
        var runEnd = from;
        for (var i = from; i < end; i++)
        {
            if ((units[i].Kinds & UnitKinds.RightToLeft) != 0) runEnd = i + 1;
            else if (char.IsLetter(text[i]) && (units[i].Kinds & UnitKinds.Tag) == 0) break;
        }
        return runEnd;
    }

    static void TurnNumbersBack(string text, Span<int> order)
    {
        for (var i = 0; i < order.Length; i++)
        {
            if (!char.IsDigit(text[order[i]])) continue;
            var end = i + 1;
            while (end < order.Length
                && (char.IsDigit(text[order[end]])
                    || end + 1 < order.Length && text[order[end]] is '.' or ',' or ':' && char.IsDigit(text[order[end + 1]]))) end++;
            order[i..end].Reverse();
            i = end;
        }
    }
}
