using System.Numerics;
using Engine.Drawing;
using Engine.Drawing.Painting;
using Engine.Frames;
using Engine.Objects;
using Engine.Tweens;
using Engine.UI.Meshes;

namespace Engine.Particles;

/// <summary>Emits, moves and draws camera-facing particles. Activating the object resets it.</summary>
public sealed class ParticleEmitter : Renderer
{
    /// <summary>A safety cap on the particle count, in case a rate is set wrongly.</summary>
    const int MostParticles = 10000;

    /// <summary>A step that passes more cycles than this emits the bursts of only the last ones.</summary>
    const int MostCycles = 500;

    Particle[] _particles = new Particle[16];
    int _count;
    Dice _dice = new(Random.Shared.Next());
    double _played;             // seconds since the start, including earlier cycles
    double _due;                // particles owed by Rate; the fraction carries over to the next frame
    bool _paused;

    /// <summary>The particles' sprite. If null, the material's texture is used.</summary>
    [Setting] public Sprite? Sprite { get; set; }

    /// <summary>Starts by itself whenever the object becomes active.</summary>
    [Setting] public bool PlaysAtOnce { get; set; } = true;

    /// <summary>Seconds to wait before the first cycle.</summary>
    [Setting] public float Delay { get; set; }

    /// <summary>The length of one cycle, in seconds.</summary>
    [Setting] public float Duration { get; set => field = MathF.Max(value, 0.01f); } = 5;

    [Setting] public bool Loops { get; set; } = true;

    /// <summary>When false, the emitter keeps playing but creates no new particles.</summary>
    [Setting] public bool Emits { get; set; } = true;

    /// <summary>Particles emitted each second.</summary>
    [Setting] public float Rate { get; set; } = 10;

    [Setting] public ParticleBurst[] Bursts { get; set; } = [];

    [Setting] public ParticleShape Shape { get; set; }
    [Setting] public float Radius { get; set; } = 1;
    [Setting] public float Angle { get; set; } = 25;
    [Setting] public Vector3 BoxSize { get; set; } = Vector3.One;

    [Setting] public MinMax Lifetime { get; set; } = 5;
    [Setting] public MinMax StartSpeed { get; set; } = 5;
    [Setting] public MinMax StartSize { get; set; } = 1;
    [Setting] public Color StartColor { get; set; } = Color.White;

    /// <summary>Downward acceleration, in units per second squared.</summary>
    [Setting] public float Gravity { get; set; }

    /// <summary>Size and colour multipliers over a particle's normalised age, from 0 to 1.</summary>
    [Setting] public AnimationCurve? SizeOverLife { get; set; }
    [Setting] public Gradient? ColorOverLife { get; set; }

    /// <summary>When true, particles are simulated in world space and don't follow the object.</summary>
    [Setting] public bool InWorld { get; set; }

    /// <summary>Multiplies the time by which each frame advances the emitter.</summary>
    [Setting] public float Speed { get; set; } = 1;

    /// <summary>When true, the emitter ignores the time scale.</summary>
    [Setting] public bool IsUnscaled { get; set; }

    /// <summary>A value that the particles' shader reads as "_CustomData".</summary>
    [Setting]
    public Vector4 CustomData
    {
        get;
        set
        {
            if (value == field) return;
            field = value;
            Properties.SetVector("_CustomData", value);
        }
    }

    /// <summary>A non-zero seed makes every run produce the same particles.</summary>
    [Setting]
    public int Seed
    {
        get;
        set
        {
            field = value;
            if (value != 0) _dice = new Dice(value);
        }
    }

    /// <summary>True from the start until the last cycle ends or Stop is called.</summary>
    public bool IsEmitting { get; private set; }

    /// <summary>True while the emitter is emitting or any particle is alive.</summary>
    public bool IsPlaying => IsEmitting || _count > 0;

    public int Count => _count;

    /// <summary>Seconds into the current cycle.</summary>
    public float Time
    {
        get
        {
            var time = Math.Max(0, _played - Delay);
            return (float)(Loops ? time % Duration : Math.Min(time, Duration));
        }
    }

    // ---- playback control; each call also applies to all active descendant emitters

    /// <summary>Resumes after a pause, or starts the emitter if it isn't already emitting.</summary>
    public void Play() => ForAll(static e => e.Start());

    /// <summary>Stops emitting. Existing particles live on.</summary>
    public void Stop() => ForAll(static e =>
    {
        e._paused = false;
        e.IsEmitting = false;
    });

    public void Pause() => ForAll(static e => e._paused = true);

    /// <summary>Removes all live particles.</summary>
    public void Clear() => ForAll(static e => e._count = 0);

    /// <summary>
    /// Advances by a given time, from the start if restart is set. It leaves the emitter paused, so that frames don't advance it as well.
    /// </summary>
    public void Simulate(float seconds, bool withChildren = true, bool restart = true)
    {
        if (restart)
        {
            _count = 0;
            IsEmitting = false;
            if (Seed != 0) _dice = new Dice(Seed);
            Start();
        }
        Advance(seconds);
        _paused = true;
        if (!withChildren) return;
        using var below = PooledList<ParticleEmitter>.Rent();
        SceneObject.GetAllBelow(below.Items);
        foreach (var emitter in below.Items)
            if (emitter != this) emitter.Simulate(seconds, withChildren: false, restart);
    }

    void ForAll(Action<ParticleEmitter> action)
    {
        action(this);
        using var below = PooledList<ParticleEmitter>.Rent();
        SceneObject.GetAllBelow(below.Items);
        foreach (var emitter in below.Items)
            if (emitter != this) action(emitter);
    }

    void Start()
    {
        if (!IsEmitting)
        {
            _played = 0;
            _due = 0;
        }
        // Preallocate for the expected peak count, so that frames don't allocate.
        var most = (int)Math.Clamp(Rate * Lifetime.Max + 1, 0, MostParticles);
        if (most > _particles.Length) Array.Resize(ref _particles, most);
        IsEmitting = true;
        _paused = false;
    }

    private protected override void OnActivity(bool active)
    {
        _count = 0;
        IsEmitting = false;
        if (active && PlaysAtOnce) Start();
    }

    // ---- frames

    internal override void Animate()
    {
        if (!_paused) Advance((float)(IsUnscaled ? Clock.UnscaledDelta : Clock.Delta) * Speed);
    }

    void Advance(float delta)
    {
        if (delta <= 0 || !float.IsFinite(delta)) return;
        Move(delta);
        if (IsEmitting) Emit(delta);
    }

    void Move(float delta)
    {
        var fall = Fall;
        var kept = 0;
        for (var i = 0; i < _count; i++)
        {
            ref var particle = ref _particles[i];
            if (Move(ref particle, delta, fall)) _particles[kept++] = particle;
        }
        _count = kept;
    }

    /// <summary>Advances one particle. Returns false when its lifetime is over.</summary>
    static bool Move(ref Particle particle, float delta, Vector3 fall)
    {
        particle.Age += delta;
        particle.Position += (particle.Velocity + fall * (delta / 2)) * delta;
        particle.Velocity += fall * delta;
        return particle.Age < particle.Lifetime;
    }

    Vector3 Fall => InWorld ? new Vector3(0, -Gravity, 0) : Transform.DirectionToLocal(new Vector3(0, -Gravity, 0));

    void Emit(float delta)
    {
        _played += delta;
        var now = _played - Delay;
        if (now <= 0) return;
        var from = Math.Max(0, now - delta);
        var to = Loops ? now : Math.Min(now, Duration);
        if (Emits)
        {
            // Give each particle its exact emission time, so that slow frames don't emit clumps.
            for (_due = Math.Min(_due + Rate * (to - from), MostParticles); _due >= 1; _due--) Add(now - to + (_due - 1) / Rate);
            foreach (var burst in Bursts) Emit(burst, from, now);
        }
        if (!Loops && now >= Duration) IsEmitting = false;
    }

    void Emit(ParticleBurst burst, double from, double now)
    {
        var first = Loops ? Math.Max(Math.Floor(from / Duration), Math.Floor(now / Duration) - MostCycles) : 0;
        for (var cycle = 0; cycle <= (Loops ? MostCycles : 0); cycle++)
        {
            var time = (first + cycle) * Duration + burst.Time;
            if (time >= now) return;
            for (var i = 0; time >= from && i < Math.Min(burst.Count, MostParticles); i++) Add(now - time);
        }
    }

    /// <summary>Adds a particle that was emitted age seconds ago.</summary>
    void Add(double age)
    {
        if (_count == MostParticles) return;
        if (_count == _particles.Length) Array.Resize(ref _particles, _count * 2);
        var point = Shape == ParticleShape.Box ? _dice.NextInCube() : _dice.NextInBall();
        var spread = Angle * Maths.DegreesToRadians;
        var (position, direction) = Shape switch
        {
            ParticleShape.Cone => (new Vector3(point.X, point.Y, 0) * Radius,
                Vector3.Normalize(new Vector3(point.X * MathF.Sin(spread), point.Y * MathF.Sin(spread), MathF.Cos(spread)))),
            ParticleShape.Ball => (point * Radius, Vector3.Normalize(point)),
            _ => (point * BoxSize / 2, Vector3.UnitZ),
        };
        var velocity = direction * _dice.Next(StartSpeed);
        var size = _dice.Next(StartSize);
        if (InWorld)
        {
            position = Transform.ToWorld(position);
            velocity = Vector3.TransformNormal(velocity, Transform.World);
            size *= Transform.WorldScale.X;
        }
        ref var particle = ref _particles[_count];
        particle = new Particle
        {
            Position = position,
            Velocity = velocity,
            Lifetime = _dice.Next(Lifetime),
            Size = size,
            Color = StartColor,
        };
        if (Move(ref particle, (float)age, Fall)) _count++;
    }

    // ---- drawing

    public override Bounds Bounds
    {
        get
        {
            if (_count == 0) return new Bounds(Transform.Position, default);
            Vector3 min = new(float.PositiveInfinity), max = new(float.NegativeInfinity);
            foreach (ref readonly var particle in _particles.AsSpan(0, _count))
            {
                var extent = new Vector3(SizeOf(particle));        // large enough for any rotation
                min = Vector3.Min(min, particle.Position - extent);
                max = Vector3.Max(max, particle.Position + extent);
            }
            var box = Bounds.FromEdges(min, max);
            return InWorld ? box : box.Transformed(Transform.World);
        }
    }

    internal override Vector3 SortingPoint => Transform.Position;

    /// <summary>Set while a ParticleGraphic draws the particles in this emitter's place.</summary>
    internal bool IsDrawnAsUI { get; set; }

    internal override bool IsSeenBy(Camera camera) => _count > 0 && !IsDrawnAsUI && base.IsSeenBy(camera);

    /// <summary>Adds the particles to a graphic's mesh, flat in the graphic's own space.</summary>
    internal void AddQuads(MeshBuilder mesh, Transform graphic, float scale, Color tint)
    {
        if (!Matrix4x4.Invert(graphic.World, out var toGraphic)) return;
        if (!InWorld) toGraphic = Transform.World * toGraphic;
        var uv = Sprite.IsAlive() ? Sprite.Uv : new Rect(0, 0, 1, 1);
        var halfScale = Vector3.TransformNormal(Vector3.UnitX, toGraphic).Length() * scale / 2;
        foreach (ref readonly var particle in _particles.AsSpan(0, _count))
        {
            var center = Vector3.Transform(particle.Position, toGraphic).AsVector2() * scale;
            var half = new Vector2(SizeOf(particle) * halfScale);
            mesh.AddQuad(center - half, center + half, ColorOf(particle) * tint, uv.Min, uv.Max);
        }
    }

    Color ColorOf(in Particle particle) =>
        ColorOverLife == null ? particle.Color : particle.Color * ColorOverLife.Evaluate(particle.Age / particle.Lifetime);

    float SizeOf(in Particle particle) => particle.Size * (SizeOverLife?.Evaluate(particle.Age / particle.Lifetime) ?? 1);

    internal override void Paint(Painter painter, int part)
    {
        var picture = Sprite.OrNull();
        var look = LookOf(part, picture?.Texture);
        var uv = picture?.Uv ?? new Rect(0, 0, 1, 1);
        var world = Transform.World;
        var scale = InWorld ? 1 : Transform.WorldScale.X;
        var right = painter.Camera.Transform.Right;
        var up = painter.Camera.Transform.Up;
        foreach (ref readonly var particle in _particles.AsSpan(0, _count))
        {
            var center = InWorld ? particle.Position : Vector3.Transform(particle.Position, world);
            var half = SizeOf(particle) * scale / 2;
            Color32 color = ColorOf(particle);
            var corners = painter.Quad(look);
            corners[0] = new Vertex(center - (right + up) * half, color, uv.Min);
            corners[1] = new Vertex(center - (right - up) * half, color, new Vector2(uv.XMin, uv.YMax));
            corners[2] = new Vertex(center + (right + up) * half, color, uv.Max);
            corners[3] = new Vertex(center + (right - up) * half, color, new Vector2(uv.XMax, uv.YMin));
        }
    }
}
