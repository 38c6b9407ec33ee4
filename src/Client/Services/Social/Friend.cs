namespace Client.Services.Social;

/// <summary>A friend on the social network. Two are equal if their ids are.</summary>
sealed class Friend(string id, string name)
{
    public string Id => id;
    public string Name => name;
    public string? FirstName { get; set; }
    public string? PictureUrl { get; set; }

    public override bool Equals(object? obj) => obj is Friend other && other.Id == id;

    public override int GetHashCode() => id.GetHashCode();

    public override string ToString() => $"id : {id} , name : {name}\nurl : {PictureUrl}";

    /// <summary>Reads a friend of a profile. Only id and name are needed.</summary>
    internal static Friend? OfProfile(SocialAnswer entry)
    {
        if (Read(entry) is not { } friend)
        {
            entry.Complain($"name or id is {(entry["id"].Exists && entry["name"].Exists ? "empty" : "not exist")} in friends");
            return null;
        }
        if (friend.FirstName == null) entry.Complain($"first_name is not exist in name({friend.Name})");
        if (!entry["picture"].Exists) entry.Complain($"picture is not exist in name({friend.Name})");
        else if (entry["picture"].DecodePictureUrl() == null) entry.Complain("decode picture url failed");
        return friend;
    }

    /// <summary>Reads an entry of the answer to "/me/friends", which must have all four keys.</summary>
    internal static Friend? OfList(SocialAnswer entry)
    {
        var picture = entry["picture"];
        (SocialAnswer Owner, string Key)[] needed = [(entry, "id"), (entry, "name"), (entry, "first_name"), (entry, "picture"),
            (picture, "data"), (picture["data"], "url")];
        if (Array.Find(needed, static need => !need.Owner[need.Key].Exists) is not (var owner, { } key)) return Read(entry);
        var kind = owner.IsObject ? nameof(KeyNotFoundException) : nameof(NullReferenceException);
        SocialLog.Error($"decode friends profile failed by a {kind}, result : {entry.Raw}\nAn entry has no \"{key}\"", separator: "");
        return null;
    }

    static Friend? Read(SocialAnswer entry) => entry["id"].Text is { Length: > 0 } id && entry["name"].Text is { Length: > 0 } name
        ? new Friend(id, name) { FirstName = entry["first_name"].Text, PictureUrl = entry["picture"]["data"]["url"].Text }
        : null;
}
