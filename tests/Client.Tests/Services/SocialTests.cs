using System.Text.Json.Nodes;
using Client.Services.Analytics;
using Client.Services.Social;
using DevServer;
using Engine;
using Engine.Drawing;
using Xunit;
using ZVLoginService;

namespace Client.Tests.Services;

public sealed class SocialTests : ServiceTest
{
    readonly List<(bool IsGood, int State)> _answers = [];

    static FacebookSDKManager Social => FacebookSDKManager.GetInstance();

    /// <param name="user">The server's user in place of the sample's.</param>
    SampleServer Serve(string? user = null)
    {
        if (user != null) WriteContent("server/social/me.json", user);
        UseStandIns("social succeed");
        return StartSampleServer(log: _ => { });
    }

    /// <summary>Makes a request, and returns its one answer.</summary>
    (bool, int) Await(Action<Action<bool, ResultState>> request)
    {
        _answers.Clear();
        request((isGood, state) => _answers.Add((isGood, state.State)));
        PlayUntil(() => _answers.Count > 0);
        Frames(3);
        return Assert.Single(_answers);
    }

    (bool, int) LogIn() => Await(done => Social.LoginAutomatically(done, null));

    [Fact]
    public void The_automatic_login_brings_profile_friends_and_invitations()
    {
        Serve();
        Assert.Equal((true, 0), LogIn());
        Assert.Equal(("Orla Reed", "orla@example.org", "public_profile email user_friends"),
            (Social.Name, Social.Email, string.Join(' ', Social.ValidPermissions)));
        Assert.Equal(["Bram", "Wren", "Tam"], Social.Friends.Select(friend => friend.FirstName));
        Assert.Equal(new DateTime(2026, 5, 1, 9, 30, 0), Social.InviteRequests[0].CreatedDateTime);

        Expect("404");
        Expect("the id is no id");
        Assert.Equal((false, 2), Await(done => Social.DeleteInviteRequest("x/../standin-invitation-2", done)));
        Assert.Equal((false, 2), Await(done => Social.DeleteInviteRequest("..", done)));
        Assert.Equal((true, 0), Await(done => Social.DeleteInviteRequest("standin-invitation-1", done)));
        Await(done => Social.UpdateUserProfile(done, [Fields.APP_REQUESTS]));
        Assert.Equal("Wren Miller", Assert.Single(Social.InviteRequests).FromName);

        Social.Logout();
        Expect("401");
        Assert.Equal((null, 0, (false, 2)), (Social.Token, Social.Friends.Length, Await(Social.UpdateFriendsProfileOnly)));
    }

    [Fact]
    public void A_profile_that_arrives_after_the_logout_is_dropped()
    {
        Serve();
        LogIn();
        foreach (var request in (Action<Action<bool, ResultState>>[])[Social.UpdateFriendsProfileOnly,
            done => Social.UpdateUserProfile(done, Fields.All)])
        {
            Assert.Equal((false, ResultState.STATE_CANCELLED), Await(done =>
            {
                request(done);
                PlayUntil(() => Given("social")[^1].StartsWith("GET", StringComparison.Ordinal));
                Frame();                // sends the request
                Social.Logout();
            }));
            Assert.Equal((null, 0, 0), (Social.Name, Social.Friends.Length, Social.InviteRequests.Length));
            Await(done => Social.Login(done, null));
        }
    }

    [Theory]
    [InlineData("<html>", "")]
    [InlineData("""{"email":"orla@example.org","friends":{"data":[{"id":"a","name":"A"},{"id":"a","name":"B"},{"id":"","name":"C"},7]},"apprequests":{"data":[{}]}}""", "A")]
    public void A_poor_answer_is_logged_without_the_address_and_still_succeeds(string user, string friends)
    {
        var hasLeaked = false;
        void Hear(LogLine line) => hasLeaked |= line.Text.Contains("orla@");
        Log.Written += Hear;
        Expect("the picture info is not exist");
        Allow("FacebookSDKManager");
        Serve(user);
        Assert.Equal((true, 0), LogIn());
        Log.Written -= Hear;
        Assert.Equal((null, friends, 0, false),
            (Social.Name, string.Concat(Social.Friends.Select(friend => friend.Name)), Social.InviteRequests.Length, hasLeaked));
    }

    [Theory]
    [InlineData("""{"id":"a","name":"A","first_name":"A"}""", "KeyNotFoundException")]
    [InlineData("""{"id":"a","name":"A","first_name":"A","picture":{"data":7}}""", "NullReferenceException")]
    [InlineData("7", "NullReferenceException")]
    public void An_unsound_entry_of_the_friends_list_is_skipped_and_its_fault_is_named(string entry, string fault)
    {
        Expect($"FacebookSDKManagerdecode friends profile failed by a {fault}, result : ");
        Assert.Null(Friend.OfList(new SocialAnswer($$"""{"data":[{{entry}}]}""")["data"].Items[0]));
    }

    [Fact]
    public void A_refused_profile_is_answered_once_and_a_refused_name_still_signs_in()
    {
        Expect("error response : 500");
        Serve().Game.AddFault("status=500 social 3");
        Assert.Equal((false, 2), LogIn());

        AuthInfo? info = null;
        StatFacebook.Init();
        LoginManager.Init(_ => LoginManager.Login(AuthType.Facebook, answer => info = answer));
        PlayUntil(() => info != null);
        Assert.Equal((AuthError.None, "", "[FacebookLogin] RequestUserName finish, success=False"),
            (info!.errCode, info.displayName, info.message));
    }

    [Fact]
    public void Of_two_pictures_the_one_that_arrives_is_delivered()
    {
        var user = JsonNode.Parse(File.ReadAllText(Path.Combine(Folders.Content, "server/social/me.json")))!;
        user["friends"]!["data"]!.AsArray().RemoveAt(2);
        user["friends"]!["data"]![1]!["id"] = "standin-faceless";
        Expect("404");
        Serve(user.ToJsonString());
        Await(done => Social.Login(done, null));
        (bool HasAll, Dictionary<string, Texture>? Pictures)? answer = null;
        Social.GetFriendsPicture((hasAll, pictures) => answer = (hasAll, pictures));
        PlayUntil(() => answer != null);
        var (id, picture) = Assert.Single(answer!.Value.Pictures!);
        Assert.Equal((false, "standin-bram", 96), (answer.Value.HasAll, id, picture.Width));
    }

    [Fact]
    public void A_cancelled_chain_is_never_answered_and_a_disabled_manager_answers_at_once()
    {
        UseStandIns("social succeed");
        Social.LoginAutomatically((isGood, state) => _answers.Add((isGood, state.State)), null);
        Social.CancelAllTask();
        Pass(1);
        Assert.Empty(_answers);
        Social.Disable();
        Assert.Equal((false, 2), LogIn());
        Assert.Equal(["start"], Given("social"));
    }
}
