using DevServer.Game;
using Microsoft.AspNetCore.Http;

namespace DevServer.Web;

/// <summary>
/// Fault injection for HTTP. The first path segment is matched against the fault's command; /faults itself is never affected.
/// </summary>
sealed class WebFaults(FaultList faults)
{
    public async Task Answer(HttpContext context, RequestDelegate next)
    {
        var command = context.Request.Path.Value!.TrimStart('/').Split('/')[0];
        var fault = command == "faults" ? null : faults.Take(fault => fault.IsForWeb && fault.Names(command));
        if (fault?.Kind == "status") context.Response.StatusCode = (int)fault.Number;
        else if (fault?.Kind == "stall") await Stall(context, next).ConfigureAwait(false);
        else await next(context).ConfigureAwait(false);
    }

    /// <summary>Sends half of the response, then nothing until the client disconnects.</summary>
    static async Task Stall(HttpContext context, RequestDelegate next)
    {
        var body = context.Response.Body;
        using var answer = new MemoryStream();
        context.Response.Body = answer;
        await next(context).ConfigureAwait(false);
        context.Response.ContentLength = Math.Max(1, answer.Length);          // an empty response would be complete at once
        await body.WriteAsync(answer.ToArray().AsMemory(0, (int)answer.Length / 2)).ConfigureAwait(false);
        await body.FlushAsync().ConfigureAwait(false);
        await Task.Delay(Timeout.Infinite, context.RequestAborted).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        context.Abort();
    }
}
