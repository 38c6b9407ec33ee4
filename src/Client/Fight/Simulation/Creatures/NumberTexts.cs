using System.Globalization;

namespace ZorvGame;

/// <summary>A cache of the texts of floating numbers, so that a hit allocates nothing.</summary>
static class NumberTexts
{
    const int Slots = 4096;

    static readonly (int Amount, string? Text)[] s_texts = new (int, string?)[Slots];

    /// <summary>An amount above 0 gets a plus sign.</summary>
    public static string Of(int amount)
    {
        ref var slot = ref s_texts[amount & (Slots - 1)];
        if (slot.Amount != amount || slot.Text == null) slot = (amount, amount.ToString("+0;-0;0", CultureInfo.InvariantCulture));
        return slot.Text!;
    }
}
