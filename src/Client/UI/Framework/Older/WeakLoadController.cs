using System.Numerics;
using Client.Common;
using Client.UI.Facade;
using Client.UI.Kit;
using Engine.Objects;

namespace Client.UI.Framework.Older;

/// <summary>
/// A spinner that stands in for a button while a request runs. The button returns when the spinner is hidden or destroyed.
/// </summary>
sealed class WeakLoadController : Behaviour
{
    const float SamePlace = 0.01f;

    Transform? mButton;
    string mButtonName = "";
    Vector3 mButtonPosition;

    /// <summary>Setting it hides the button.</summary>
    public Transform? button
    {
        get => mButton;
        set
        {
            mButton = value.OrNull();
            if (value == null) return;
            mButtonName = WithoutParams(value.Name);
            mButtonPosition = value.Position;
            ZVUI.SetActive(false, value, null);
        }
    }

    /// <summary>
    /// A refresh of the window may show the button again or replace it. The spinner then covers whichever button is in its place.
    /// </summary>
    protected override void LateStep()
    {
        if (mButton is null || (mButton.IsAlive() && !mButton.SceneObject.ActiveInHierarchy)) return;
        if (Array.Find(Util.FindActive<KitButton>(), IsInPlace) is not { } found)
        {
            SceneObject.Destroy();
            return;
        }
        mButton = found.Transform;
        Transform.Position = mButton.Position;
        ZVUI.SetActive(false, mButton, null);
    }

    protected override void OnDisable() => SceneObject.Destroy();

    protected override void OnDestroy()
    {
        if (mButton != null) ZVUI.SetActive(true, mButton, null);
    }

    bool IsInPlace(KitButton other) =>
        WithoutParams(other.Name) == mButtonName
            && Vector3.LessThanOrEqualAll(Vector3.Abs(other.Transform.Position - mButtonPosition), new Vector3(SamePlace));

    static string WithoutParams(string name)
    {
        int first = name.IndexOf('['), last = name.LastIndexOf(']');
        return first >= 0 && first < last ? name.Remove(first, last - first + 1) : name;
    }
}
