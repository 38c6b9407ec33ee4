using System.Collections;
using System.Text;
using System.Text.RegularExpressions;
using Client.Common.Files;
using Client.Data;
using Engine.Frames;
using Engine.Routines;
using Engine.Web;
using Protocol.Ciphers;

namespace Client.Diagnostics;

// The uploads. Their times are real ones, because a paused battle stops the game's time.
sealed partial class LogManager
{
    const int IMMEDIATE_SEND_COUNT = 50, MostImmediateUploads = 2, MostFiles = 100;
    const double UPLOAD_INTERVAL = 5, UPLOAD_IDLE_INTERVAL = 120, CB_TIMEOUT = 60;

    static readonly Wait s_pause = Wait.RealSeconds(UPLOAD_INTERVAL), s_longPause = Wait.RealSeconds(UPLOAD_IDLE_INTERVAL);

    /// <summary>The immediate uploads in flight. They go on through a reload, and the new component waits for their end.</summary>
    static readonly List<Upload> s_uploads = [];

    /// <summary>The file upload in flight. It outlasts a reload too, or the new component would send the file a second time.</summary>
    static (string File, Upload Upload)? s_fileUpload;

    bool _isSendingImmediately;

    sealed class Upload(IEnumerable<string> records) : IDisposable
    {
        readonly WebRequest _request = WebRequest.Post(Collectors.Behaviour, Encoding.UTF8.GetBytes($"[{string.Join(',', records)}]"));
        readonly double _deadline = Clock.RealTime + CB_TIMEOUT;

        public int Count { get; } = records.Count();
        public bool IsTimedOut => !_request.IsDone && Clock.RealTime > _deadline;
        public bool IsOver => _request.IsDone || IsTimedOut;
        public bool IsDelivered => _request.IsSuccess;

        public void Dispose() => _request.Dispose();
    }

    internal static void AbortUploads()
    {
        foreach (var upload in s_uploads) upload.Dispose();
        s_fileUpload?.Upload.Dispose();
    }

    /// <summary>Uploads the oldest file, one in each cycle.</summary>
    static IEnumerator Sender()
    {
        while (true)
        {
            var pause = s_pause;
            if (s_fileUpload == null && BinDatabase.LoginOver)
            {
                if (s_files.Exists) s_fileUpload = SendNextFile();
                else pause = s_longPause;
            }
            if (s_fileUpload is var (file, upload))
            {
                while (!upload.IsOver) yield return null;
                if (upload.IsDelivered) Delete(file);
                else if (upload.IsTimedOut) pause = s_longPause;
                upload.Dispose();
                s_fileUpload = null;
            }
            yield return pause;
        }
    }

    /// <summary>
    /// Starts the upload of the oldest finished file. Null if there is none, or if this call has deleted surplus or empty files instead.
    /// </summary>
    static (string File, Upload Upload)? SendNextFile()
    {
        try
        {
            var files = s_files.ListFinished();
            if (files.Length == 0) s_files.FinishAll();
            else if (files.Length > MostFiles)
            {
                foreach (var file in files[1..]) File.Delete(file);
                UDPSender.sendMessageOnlyDeviceid("[LogManager]Too many cb log number:" + files.Length);
            }
            else if (SoundRecordsOf(files[0]) is { Count: > 0 } records) return (files[0], new Upload(records));
            else File.Delete(files[0]);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Debuger.LogWarning($"The behaviour log's files in {s_files.Folder} can't be sent: {e.Message}");
        }
        return null;
    }

    /// <summary>
    /// Leaves out cut and damaged records. The collector would refuse their file for ever, and all later files would wait behind it.
    /// </summary>
    static List<string> SoundRecordsOf(string file)
    {
        var records = new List<string>();
        foreach (Match record in WholeRecord().Matches(File.ReadAllText(file)))
        {
            try
            {
                CryptCompress.DecryptChecked(record.Groups[1].Value);
                records.Add(record.Value);
            }
            catch (FormatException e)
            {
                Debuger.LogWarning($"A damaged record of {file} is left out: {e.Message}");
            }
        }
        return records;
    }

    static void Delete(string file)
    {
        Debuger.Log("upload log file: " + file);
        FileGuard.RunForLog(() => File.Delete(file));
    }

    void StartImmediateSender()
    {
        if (_isSendingImmediately) return;
        _isSendingImmediately = true;
        StartRoutine(ImmediateSender());
    }

    /// <summary>Runs only while records wait or are in flight. A batch that fails is lost.</summary>
    IEnumerator ImmediateSender()
    {
        while (m_waiting_send_list.Count > 0 || s_uploads.Count > 0)
        {
            yield return Wait.EndOfFrame;
            s_uploads.RemoveAll(static upload =>
            {
                if (!upload.IsOver) return false;
                if (upload.IsDelivered) Debuger.Log($"upload cblog suc:{upload.Count} records");
                upload.Dispose();
                return true;
            });
            if (Collectors.MustWait) continue;
            if (s_uploads.Count < MostImmediateUploads && m_waiting_send_list.Count > 0) s_uploads.Add(new Upload(TakeBatch()));
        }
        _isSendingImmediately = false;
    }

    static List<string> TakeBatch()
    {
        var batch = new List<string>();
        while (batch.Count < IMMEDIATE_SEND_COUNT && m_waiting_send_list.TryDequeue(out var record)) batch.Add(record);
        return batch;
    }

    /// <summary>Matches a complete record, and captures its enciphered body.</summary>
    [GeneratedRegex("""\{"headers":"\{\}","body":"([A-Za-z0-9+/=]+)"\}""")]
    private static partial Regex WholeRecord();
}
