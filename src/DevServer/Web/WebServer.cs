using DevServer.Game;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;
using Microsoft.Extensions.Logging;

namespace DevServer.Web;

/// <summary>The sample server's HTTP endpoints.</summary>
public static class WebServer
{
    public static WebApplication Start(int port, GameServer game)
    {
        var builder = WebApplication.CreateSlimBuilder();
        builder.Logging.ClearProviders();
        builder.Services.AddSingleton<IHostLifetime, NoLifetime>();
        builder.WebHost.UseUrls($"http://127.0.0.1:{port}");
        var app = builder.Build();
        app.Use(new WebFaults(game).Answer);
        app.MapPost("/faults", async (HttpRequest request) => SetFaults(game, await new StreamReader(request.Body).ReadToEndAsync().ConfigureAwait(false)));
        app.MapGet("/get_ip", () => """{"ip":"127.0.0.1"}""");
        app.MapPost("/echo", (HttpRequest request) => Results.Stream(request.Body, request.ContentType));
        app.MapGet("/blocks", () => TableBlocks.Sample);
        app.Start();
        return app;
    }

    /// <summary>Adds one fault for each line. An empty body clears all faults.</summary>
    static IResult SetFaults(GameServer game, string lines)
    {
        if (string.IsNullOrWhiteSpace(lines)) game.ClearFaults();
        try
        {
            foreach (string line in lines.Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries)) game.AddFault(line);
            return Results.Ok();
        }
        catch (FormatException error)
        {
            return Results.BadRequest(error.Message);
        }
    }
}
