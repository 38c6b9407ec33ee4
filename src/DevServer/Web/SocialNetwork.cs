using System.Collections.Concurrent;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;
using Packer.Pictures;

namespace DevServer.Web;

/// <summary>
/// Plays the social network under /social, for the client's stand-in. Its one user is the file me.json, and the pictures are ID.svg. A
/// deleted invitation stays away until the server stops.
/// </summary>
/// <param name="folders">The first that has a file counts.</param>
sealed partial class SocialNetwork(string[] folders)
{
    readonly ConcurrentDictionary<string, bool> _deleted = new();

    public void AddTo(IEndpointRouteBuilder web)
    {
        var social = web.MapGroup("/social").AddEndpointFilter(static async (call, next) =>
            call.HttpContext.Request.Query["access_token"].ToString().StartsWith("standin-", StringComparison.Ordinal)
                ? await next(call).ConfigureAwait(false)
                : Refusal(StatusCodes.Status401Unauthorized, "The access token is missing or wrong"));
        social.MapGet("/me/friends", () => WithUser(static user => Results.Json(user["friends"])));
        social.MapGet("/{id}/picture", (string id) => WithUser(user => Picture(id == "me" ? $"{user["id"]}" : id)));
        social.MapGet("/{id}", (string id, string? fields) => WithUser(user =>
            id == "me" || id == $"{user["id"]}" ? Profile(user, fields) : Unknown()));
        social.MapDelete("/{id}", (string id) => WithUser(user =>
            Invitations(user).Any(invitation => $"{invitation?["id"]}" == id) && _deleted.TryAdd(id, true)
                ? Results.Json(new { success = true })
                : Unknown()));
    }

    static IResult Refusal(int status, string message) => Results.Json(new { error = new { message } }, statusCode: status);

    static IResult Unknown() => Refusal(StatusCodes.Status404NotFound, "There is nothing of this id");

    static JsonArray Invitations(JsonObject user) => user["apprequests"]?["data"] as JsonArray ?? [];

    /// <summary>A file that is no JSON object is sent as it is, to try out how the client takes that.</summary>
    IResult WithUser(Func<JsonObject, IResult> answer)
    {
        if (Find("me.json") is not { } file) return Unknown();
        var text = File.ReadAllText(file);
        try
        {
            return JsonNode.Parse(text) is JsonObject user ? answer(user) : Results.Text(text);
        }
        catch (JsonException)
        {
            return Results.Text(text);
        }
    }

    IResult Profile(JsonObject user, string? fields)
    {
        Invitations(user).RemoveAll(invitation => _deleted.ContainsKey($"{invitation?["id"]}"));
        var names = Details().Replace(fields ?? "id,name", "").Split(',');
        return Results.Json(user.Where(member => names.Contains(member.Key)).ToDictionary());
    }

    IResult Picture(string id) => Game.TableFiles.IsName(id.Replace('-', '_')) && Find(id + ".svg") is { } file
        ? Results.Bytes(SvgPicture.Make(file), "image/png")
        : Unknown();

    string? Find(string name) => folders.Select(folder => Path.Combine(folder, name)).FirstOrDefault(File.Exists);

    /// <summary>What follows a field's name, as in "friends{id,name}" and "apprequests.limit(100)".</summary>
    [GeneratedRegex(@"\{[^}]*\}|\.\w+\(\d*\)")]
    private static partial Regex Details();
}
