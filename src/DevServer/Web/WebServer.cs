using System.Net;
using DevServer.Game;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;

namespace DevServer.Web;

/// <summary>The sample server's HTTP endpoints, on loopback only.</summary>
public static class WebServer
{
    /// <param name="assets">Sees each request first, and passes on those that aren't for an asset.</param>
    public static WebApplication Start(int port, FaultList faults, Func<HttpContext, RequestDelegate, Task>? assets = null,
        Action<WebApplication>? addRoutes = null)
    {
        // The other builders read appsettings.json and environment variables, which could open the server to the network.
        var builder = WebApplication.CreateEmptyBuilder(new WebApplicationOptions());
        builder.Services.AddRoutingCore().AddSingleton<IHostLifetime, NoLifetime>();
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel => kestrel.Listen(IPAddress.Loopback, port));
        var app = builder.Build();
        app.Use(RefuseWebPages);
        if (assets != null) app.Use(assets);
        app.Use(new WebFaults(faults).Answer);
        app.MapPost("/faults", async (HttpRequest request) =>
            SetFaults(faults, await new StreamReader(request.Body).ReadToEndAsync().ConfigureAwait(false)));
        app.MapGet("/get_ip", () => """{"ip":"127.0.0.1"}""");
        app.MapPost("/echo", (HttpRequest request) => Results.Stream(request.Body, request.ContentType));
        app.MapGet("/blocks", () => TableBlocks.Sample);
        addRoutes?.Invoke(app);
        app.Start();
        return app;
    }

    /// <summary>
    /// Refuses what a page in a browser sends: such requests name the page's own origin, or reach this machine by a foreign host name.
    /// </summary>
    static Task RefuseWebPages(HttpContext context, RequestDelegate next)
    {
        var request = context.Request;
        var origin = request.Headers.Origin.ToString();
        if (IsLocal(request.Host.Host) && (origin == "" || origin == $"{request.Scheme}://{request.Host}")) return next(context);
        context.Response.StatusCode = StatusCodes.Status403Forbidden;
        return Task.CompletedTask;
    }

    static bool IsLocal(string host) => host == "localhost" || IPAddress.TryParse(host, out var address) && IPAddress.IsLoopback(address);

    /// <summary>Adds one fault for each line. An empty body clears all faults.</summary>
    static IResult SetFaults(FaultList faults, string lines)
    {
        if (string.IsNullOrWhiteSpace(lines)) faults.Clear();
        try
        {
            foreach (var line in lines.Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
                faults.Add(line);
            return Results.Ok();
        }
        catch (FormatException error)
        {
            return Results.BadRequest(error.Message);
        }
    }
}
