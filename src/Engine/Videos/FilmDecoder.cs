using Engine.Drawing;

namespace Engine.Videos;

/// <summary>
/// Decodes a film on a worker thread, pass after pass, and keeps a few pictures ahead of the player in buffers that it reuses.
/// Pictures are numbered through all passes. The public members are for the main thread.
/// </summary>
sealed class FilmDecoder : IDisposable
{
    const int PicturesAhead = 3;

    readonly CancellationTokenSource _cancel = new();
    readonly Thread _worker;

    // The gate guards the fields below it, and is pulsed whenever one of them changes.
    readonly object _gate = new();
    readonly Queue<(long Number, byte[] Pixels)> _ready = new(PicturesAhead);
    readonly Stack<byte[]> _free = new(PicturesAhead);
    long _newest = -1;              // the number of the last picture that was decoded
    long _wanted;                   // the number that the player asked for last
    FilmFacts? _facts;
    string? _failure;

    /// <summary>Starts to decode the clip, or without one the file at the address. With a size, the pictures are scaled to it.</summary>
    public FilmDecoder(string address, VideoClip? clip, (int Width, int Height)? size)
    {
        var bytes = clip?.Bytes;
        if (bytes != null) address = Path.Combine(Folders.Temporary, $"film-{Guid.NewGuid():N}.mp4");
        _worker = new Thread(() => Work(address, bytes, size)) { Name = "film", IsBackground = true };
        _worker.Start();
    }

    /// <summary>Why the film can't be played, or can't go on; null while all is well.</summary>
    public string? Failure => Volatile.Read(ref _failure);

    /// <summary>Null until the sound and the first picture are decoded. With wait, it is null only after a failure.</summary>
    public FilmFacts? GetFacts(bool wait)
    {
        lock (_gate)
        {
            while (wait && (_newest < 0 || _facts == null) && _failure == null) Monitor.Wait(_gate);
            return _newest < 0 ? null : _facts;
        }
    }

    /// <summary>
    /// Puts the newest picture up to this number into the texture and drops older ones. With wait, it lets the worker catch up first.
    /// </summary>
    public void Show(long number, Texture texture, bool wait)
    {
        lock (_gate)
        {
            if (_wanted != number) Monitor.PulseAll(_gate);
            _wanted = number;
            while (wait && _newest < number && _failure == null) Monitor.Wait(_gate);
            byte[]? pixels = null;
            while (_ready.TryPeek(out var next) && next.Number <= number)
            {
                pixels = _ready.Dequeue().Pixels;
                _free.Push(pixels);
            }
            if (pixels == null) return;
            pixels.CopyTo(texture.Data, 0);
            texture.Upload();
            Monitor.PulseAll(_gate);
        }
    }

    /// <summary>Ends the child process. It waits for the worker only when the program quits, so that nothing is left behind.</summary>
    public void Dispose()
    {
        _ = _cancel.CancelAsync();
        lock (_gate) Monitor.PulseAll(_gate);
        if (Host.IsQuitting) _worker.Join(TimeSpan.FromSeconds(5));
    }

    void Work(string address, byte[]? clip, (int Width, int Height)? size)
    {
        // ffmpeg must seek in an MP4, so a clip can't go through a pipe.
        using var copy = clip == null ? null : new TemporaryFile(address, clip);
        Thread? soundReader = null;
        Try(() =>
        {
            var path = FilmFile.Check(address);
            var file = new FilmFile(path, _cancel.Token);
            var known = FilmMemory.Recall(path);
            var facts = known ?? file.ReadFacts();
            if (size is { } scaled) facts = facts with { Width = scaled.Width, Height = scaled.Height };
            lock (_gate)
                for (var i = 0; i < PicturesAhead; i++) _free.Push(new byte[facts.Width * facts.Height * 4]);

            if (known != null) Publish(facts);
            else
            {
                // The sound is read beside the pictures, because each child process takes its time to start.
                soundReader = new Thread(() => Try(() =>
                {
                    var whole = file.HasSound ? facts with { Sound = file.ReadSound(facts.Length) } : facts;
                    if (size == null) FilmMemory.Keep(path, whole);
                    Publish(whole);
                }))
                {
                    Name = "film sound", IsBackground = true,
                };
                soundReader.Start();
            }

            // The next pass always follows, since the player may be told to loop at the last moment.
            for (long pass = 0; ; pass = Math.Max(pass + 1, Volatile.Read(ref _wanted) / facts.FrameCount))
            {
                var first = pass * facts.FrameCount;
                file.ReadPictures(facts, pipe => ReadPass(pipe, first));
                if (Volatile.Read(ref _newest) < first) throw new FormatException("No picture of it can be decoded");
            }
        });
        soundReader?.Join();            // it may still read the copy
    }

    void Publish(FilmFacts facts)
    {
        lock (_gate)
        {
            _facts = facts;
            Monitor.PulseAll(_gate);
        }
    }

    /// <summary>Keeps the first failure. Its first line names the cause; ffmpeg's whole output may follow it.</summary>
    void Try(Action work)
    {
        try
        {
            work();
        }
        catch (Exception e)
        {
            lock (_gate)
            {
                _failure ??= e.Message.Split('\n')[0].Trim();
                Monitor.PulseAll(_gate);
            }
        }
    }

    void ReadPass(Stream pipe, long number)
    {
        while (TakeBuffer() is { } pixels)
        {
            var whole = pipe.ReadAtLeast(pixels, pixels.Length, throwOnEndOfStream: false) == pixels.Length;
            lock (_gate)
            {
                if (!whole)
                {
                    _free.Push(pixels);
                    return;
                }
                _ready.Enqueue((number, pixels));
                _newest = number;
                number++;
                Monitor.PulseAll(_gate);
            }
        }
    }

    /// <summary>Waits for a free buffer; null after Dispose. A worker that is behind the player overwrites its oldest picture.</summary>
    byte[]? TakeBuffer()
    {
        lock (_gate)
        {
            while (!_cancel.IsCancellationRequested)
            {
                if (_free.TryPop(out var pixels)) return pixels;
                if (_newest < _wanted) return _ready.Dequeue().Pixels;
                Monitor.Wait(_gate);
            }
            return null;
        }
    }

    sealed class TemporaryFile : IDisposable
    {
        readonly string _path;

        public TemporaryFile(string path, byte[] content)
        {
            _path = path;
            File.WriteAllBytes(path, content);
        }

        public void Dispose() => File.Delete(_path);
    }
}
