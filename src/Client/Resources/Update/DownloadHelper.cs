using System.Buffers;
using Client.Common.Files;
using Engine;
using Engine.Web;
using Protocol.Files;

namespace Client.Resources.Update;

/// <summary>Transfers one file into its temporary file, on a thread of its own.</summary>
sealed class DownloadHelper
{
    const int BufferSize = 64 << 10;

    /// <summary>Without a time limit, since AssetDownloadManager watches for stalls.</summary>
    static readonly HttpClient s_client = WebRoute.Open(Timeout.InfiniteTimeSpan);

    /// <summary>
    /// Guards the file, the status and the cancellation: once the main thread has cancelled, the worker touches neither of the first two.
    /// </summary>
    readonly Lock _gate = new();

    readonly CancellationTokenSource _cancel = new();
    DownloadAssetInfo m_dai = null!;
    Thread? download_thread;
    FileStream? file_stream;
    string _url = "", _path = "";

    /// <summary>Address and path are worked out here, on the main thread, so that the worker reads nothing that others change.</summary>
    public void BeginDownLoad(DownloadAssetInfo download)
    {
        m_dai = download;
        download.Status = ASSET_DOWNLOAD_STATUS.DOWNLOADING;
        try
        {
            _url = AssetUpdateManager.GetRealUrl(download.m_asset_info);
            _path = AssetUpdateManager.GetTemporaryName(download.m_asset_info);
            download_thread = new Thread(AsyDownLoad) { IsBackground = true, Name = "download" };
            download_thread.Start();
        }
        catch (Exception error)
        {
            // No worker runs that could end it, and it would keep its place for ever.
            End(error);
        }
    }

    /// <summary>Stops the transfer if it still runs. On return the temporary file is closed and the status is final.</summary>
    public void UnInit()
    {
        lock (_gate)
        {
            if (download_thread == null) return;
            download_thread = null;
            if (m_dai.Status == ASSET_DOWNLOAD_STATUS.DOWNLOADING) Log.RoutineError(AssetUpdateManager.Channel, "download cancel!");
            _ = _cancel.CancelAsync();
            ClearStream();
        }
    }

    void AsyDownLoad()
    {
        Exception? failure = null;
        try
        {
            Transfer(_cancel.Token);
        }
        catch (Exception error)
        {
            failure = error;
        }
        End(failure);
    }

    /// <summary>Closes the temporary file and sets the final status, unless the main thread has cancelled the download.</summary>
    void End(Exception? failure)
    {
        lock (_gate)
        {
            if (_cancel.IsCancellationRequested) return;
            var closing = ClearStream();
            failure ??= closing;
            if (failure is not (null or IOException))
            {
                var what = _url == "" ? m_dai.m_asset_info.m_asset_name : _url;
                Log.Error(AssetUpdateManager.Channel, $"download fail {failure.Message} ({what})");
            }
            m_dai.Status = failure switch
            {
                null => ASSET_DOWNLOAD_STATUS.DOWNLOAD_SUC,
                _ when DiskFull.Caused(failure) => ASSET_DOWNLOAD_STATUS.DOWNLOAD_DISKFULL,
                _ => ASSET_DOWNLOAD_STATUS.DOWNLOAD_FAILED,
            };
        }
    }

    void Transfer(CancellationToken cancel)
    {
        using var request = new HttpRequestMessage(HttpMethod.Get, _url);
        using var response = s_client.Send(request, HttpCompletionOption.ResponseHeadersRead, cancel);
        response.EnsureSuccessStatusCode();
        var length = response.Content.Headers.ContentLength ?? 0;
        using var reader = response.Content.ReadAsStream(cancel);
        lock (_gate)
        {
            cancel.ThrowIfCancellationRequested();
            Directory.CreateDirectory(Path.GetDirectoryName(Fence.Writing(_path))!);
            file_stream = new FileStream(_path, FileMode.Create, FileAccess.Write, FileShare.Read, bufferSize: 0);
        }
        // An answer without a length counts as an empty file, which then fails its MD5.
        if (length < 1) return;

        var buffer = ArrayPool<byte>.Shared.Rent(BufferSize);
        int count;
        // Only the asynchronous read can be cancelled while the server is silent.
        while ((count = reader.ReadAsync(buffer, 0, buffer.Length, cancel).GetAwaiter().GetResult()) > 0)
        {
            Traffic.CountReceived(count);
            lock (_gate)
            {
                cancel.ThrowIfCancellationRequested();
                file_stream!.Write(buffer, 0, count);
                m_dai.m_loaded_size += count;
            }
        }
        ArrayPool<byte>.Shared.Return(buffer);
    }

    /// <summary>Closes the temporary file. Returns what went wrong: on a full disk, closing may fail too.</summary>
    IOException? ClearStream()
    {
        try
        {
            file_stream?.Dispose();
            return null;
        }
        catch (IOException error)
        {
            return error;
        }
        finally
        {
            file_stream = null;
        }
    }
}
