using System.Globalization;

namespace Client.Services.Social;

/// <summary>An invitation that the player has received. What the answer lacks is null.</summary>
sealed class InviteRequest
{
    InviteRequest() { }

    public string? Id { get; private set; }
    public string? Message { get; private set; }
    public string? Data { get; private set; }
    public string? CreatedTime { get; private set; }
    public string? FromId { get; private set; }
    public string? FromName { get; private set; }
    public string? ToId { get; private set; }
    public string? ToName { get; private set; }

    /// <summary>The time as it is written; its offset is dropped. A malformed one throws a FormatException.</summary>
    public DateTime CreatedDateTime =>
        DateTime.ParseExact((CreatedTime ?? "").Split('+')[0], "yyyy-MM-ddTHH:mm:ss", CultureInfo.InvariantCulture);

    public override string ToString() =>
        $"id : {Id}\nmessage : {Message}\ncreated_time : {CreatedTime}\nfrom id : {FromId}\nfrom name : {FromName}\nto id : {ToId}\nto "
            + $"name : {ToName}\ndata : {Data}";

    /// <summary>Null if the entry has no id.</summary>
    internal static InviteRequest? NewRequest(SocialAnswer entry)
    {
        if (!entry["id"].Exists)
        {
            entry.Complain(entry.HasKeys ? "id of request is not exist" : "data of app request is null or empty");
            return null;
        }
        var request = new InviteRequest
        {
            CreatedTime = Need(entry["created_time"], "created time"), Id = Need(entry["id"], "id"),
            Message = Need(entry["message"], "message"), Data = entry["data"].Text,
        };
        if (entry["from"].Exists)
        {
            request.FromId = Need(entry["from"]["id"], "from id");
            request.FromName = Need(entry["from"]["name"], "from name");
        }
        else entry.Complain("the key(from) of request data is not exist", link: " . ");
        if (entry["to"].Exists)
        {
            request.ToId = Need(entry["to"]["id"], "to id");
            request.ToName = Need(entry["to"]["name"], "to name");
        }
        else SocialLog.Warning("the key(to) of request data is not exist . result : " + entry.Raw);
        return request;

        static string? Need(SocialAnswer value, string what)
        {
            if (value.Text == null) value.Complain($"get {what} of request failed", link: " in ");
            return value.Text;
        }
    }
}
