using DevServer.Game;
using Microsoft.AspNetCore.Http;

namespace DevServer.Web;

/// <summary>Misbehaving on purpose, for any address but the one that ends it: its first part is the fault's command.</summary>
sealed class WebFaults(GameServer game)
{
    public async Task Answer(HttpContext context, RequestDelegate next)
    {
        var command = context.Request.Path.Value!.TrimStart('/').Split('/')[0];
        var fault = command == "faults" ? null : game.TakeWebFault(command);
        if (fault?.Kind == "status") context.Response.StatusCode = (int)fault.Number;
        else if (fault?.Kind == "stall") await Stall(context, next).ConfigureAwait(false);
        else await next(context).ConfigureAwait(false);
    }

    /// <summary>Sends half the answer, then nothing until the client hangs up.</summary>
    static async Task Stall(HttpContext context, RequestDelegate next)
    {
        var body = context.Response.Body;
        using var answer = new MemoryStream();
        context.Response.Body = answer;
        await next(context).ConfigureAwait(false);
        context.Response.ContentLength = answer.Length;
        await body.WriteAsync(answer.ToArray().AsMemory(0, (int)answer.Length / 2)).ConfigureAwait(false);
        await body.FlushAsync().ConfigureAwait(false);
        await Task.Delay(Timeout.Infinite, context.RequestAborted).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        context.Abort();
    }
}
