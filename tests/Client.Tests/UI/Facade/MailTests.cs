using Testing;
using Xunit;

namespace Client.Tests.UI.Facade;

public sealed class MailTests : Headless
{
    [Fact]
    public void The_scene_plays_and_the_server_hears_each_request_once_and_no_password()
    {
        var server = StartSampleServer("mail");
        Allow("mail_take request timeout");
        PlaySample("mail");

        var requests = server.Game.Received.SelectMany(request => request.request_list).ToList();
        Assert.Equal(2, requests.Count(request => request.cmd == "mail_take"));          // the dropped one, and one for the double click
        Assert.Single(requests, request => request.cmd == "mail_delete");
        Assert.DoesNotContain("river-secret", requests.Single(request => request.cmd == "login").request);
    }
}
