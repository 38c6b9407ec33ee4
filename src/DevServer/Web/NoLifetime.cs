using Microsoft.Extensions.Hosting;

namespace DevServer.Web;

/// <summary>Keeps the web host from catching Ctrl+C and the termination signal, which belong to the program that it runs in.</summary>
sealed class NoLifetime : IHostLifetime
{
    public Task WaitForStartAsync(CancellationToken cancellationToken) => Task.CompletedTask;

    public Task StopAsync(CancellationToken cancellationToken) => Task.CompletedTask;
}
