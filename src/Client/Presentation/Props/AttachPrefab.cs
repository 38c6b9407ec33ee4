using System.Numerics;
using Engine;
using Engine.Frames;
using Engine.Inputs;
using Engine.Objects;

namespace Client.Presentation.Props;

/// <summary>Previews an effect: shows a copy of a template for a span of time, and again when a key is pressed afterwards.</summary>
sealed class AttachPrefab : Behaviour
{
    [Setting] public SceneObject? prefab;

    /// <summary>Seconds before the copy shows.</summary>
    [Setting] public float delaytime;

    /// <summary>Seconds for which it shows; 0 is for ever.</summary>
    [Setting] public float lifetime;

    [Setting] public Key isStartKey;

    SceneObject? go;
    float timer;

    protected override void Awake()
    {
        delaytime = MathF.Max(delaytime, 0);
        lifetime = MathF.Max(lifetime, 0);
        Step();
    }

    protected override void OnEnable()
    {
        if (go != null && delaytime > 0) go.Active = false;
        timer = 0;
    }

    protected override void Step()
    {
        if (prefab == null)
        {
            Log.Error("scene", "prefab is null");
            return;
        }
        if (go == null)
        {
            go = prefab.Copy(Transform);
            go.Transform.Position = Transform.Position;
            go.Transform.Rotation = Quaternion.Identity;
            go.Active = false;
        }
        if (timer > delaytime + lifetime + 1)
        {
            if (Input.KeyDown(isStartKey))
            {
                timer = 0;
                go.Active = false;
            }
            return;
        }
        timer += (float)Clock.Delta;
        if (timer >= delaytime) go.Active = lifetime == 0 || timer < delaytime + lifetime;
        go.Transform.Position = Transform.Position;
        go.Transform.Rotation = Transform.Rotation;
    }
}
