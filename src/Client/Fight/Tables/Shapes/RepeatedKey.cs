using System.Globalization;

namespace ZorvGame;

/// <summary>What a table does with a row whose key it has already. In a message, {0} stands for the key.</summary>
readonly struct RepeatedKey
{
    enum Reaction { Fail, Replace, KeepFirst, Stop }

    readonly Reaction _reaction;
    readonly string? _message;

    RepeatedKey(Reaction reaction, string? message = null) => (_reaction, _message) = (reaction, message);

    /// <summary>The whole load fails, and the table stays empty.</summary>
    public static RepeatedKey Fail => new(Reaction.Fail);

    /// <summary>The later row takes the place of the earlier one.</summary>
    public static RepeatedKey Replace => new(Reaction.Replace);

    public static RepeatedKey KeepFirst => new(Reaction.KeepFirst);

    public static RepeatedKey KeepFirstAndLog(string message) => new(Reaction.KeepFirst, message);

    /// <summary>The rows before it stay, and the rows after it are not read.</summary>
    public static RepeatedKey LogAndStop(string message) => new(Reaction.Stop, message);

    /// <summary>Returns whether loading goes on. To fail the load it throws a FormatException.</summary>
    public bool Insert<TKey, TRow>(Dictionary<TKey, TRow> index, TKey key, TRow row) where TKey : notnull
    {
        if (_reaction == Reaction.Replace) index[key] = row;
        else if (!index.TryAdd(key, row))
        {
            if (_reaction == Reaction.Fail) throw new FormatException($"the key {key} is repeated");
            if (_message != null) TableLog.Error(string.Format(CultureInfo.InvariantCulture, _message, key));
            return _reaction != Reaction.Stop;
        }
        return true;
    }
}
