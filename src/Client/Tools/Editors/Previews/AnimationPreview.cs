/*
 * Collects the sprite animations, animators, skinned renderers and rigid bodies below its object
 * once, in FirstStep, and hangs a text label on the figures it picks. SwitchAnim and Switch3DAnim
 * then play a clip on the collected lists, so they have nothing to act on before FirstStep has
 * run, and figures added later are not reached. Step compares the two switches with their last
 * seen values and touches materials and labels only after a change.
 */
using System.Numerics;
using Client.Diagnostics;
using Client.Presentation;
using Engine.Animating;
using Engine.Drawing;
using Engine.Drawing.Skinning;
using Engine.Objects;
using Engine.Rays;
using Engine.UI.Texts;

namespace Client.Tools.Editors.Previews;

/// <summary>Labels the figures below it, and makes them all play one animation.</summary>
sealed class AnimationPreview : Behaviour
{
    const string LabelName = "name";

    static readonly string[] s_spriteKinds = ["commander-", "soldier-", "hero-"];

    readonly List<ZVSpriteAnimation> list = [];
    readonly List<Animator> list3D = [];
    readonly List<SkinnedRenderer> listMat = [];
    readonly List<WorldText> listText = [];
    (bool ChangeTex, bool Name) _seen = (false, true);

    /// <summary>The names of sprite clips, for the scene's buttons. Without any, the figures count as models.</summary>
    [Setting] public string[] liststring { get; set; } = [];

    /// <summary>Switches the materials whose names contain "blue" to their other texture and their rim light.</summary>
    [Setting] public bool isChangeTex { get; set; }

    /// <summary>Whether the labels show.</summary>
    [Setting] public bool isname { get; set; } = true;

    /// <summary>Plays a sprite clip. A figure that lacks it stands idle.</summary>
    public void SwitchAnim(string name)
    {
        foreach (var animation in list)
        {
            var isanim = animation.clipNames.Contains(name);
            if (isanim) Debuger.Log($"{name}|{name}");
            // The part of the parent's name before the first underscore decides: "commander_3"
            // counts, "commander-3" does not, and neither does a figure without a parent.
            var isCommander = animation.Transform.Parent?.Name.Split('_')[0] == "commander";
            var idle = isCommander ? "idle_flag_4" : "idle_4";
            animation.Play(isanim ? name : idle, 0);
        }
    }

    public void Switch3DAnim(string name) => list3D.ForEach(animator => animator.Play(name));

    protected override void FirstStep()
    {
        // The transforms are gathered before a label exists, so the labels made below never get
        // labels of their own.
        List<RigidBody> listrrb = [];
        List<Transform> childs = [];
        SceneObject.GetAllBelow(listrrb);
        SceneObject.GetAllBelow(childs);
        SceneObject.GetAllBelow(listMat);
        SceneObject.GetAllBelow(list);
        SceneObject.GetAllBelow(list3D);
        // Kinematic bodies are not moved by physics, so the figures stay where the scene puts
        // them.
        listrrb.ForEach(static body => body.IsKinematic = true);

        var areModels = liststring.Length == 0;
        // The first entry is this object's own transform. Models get a label only as direct
        // children, while sprites may lie at any depth. A name with "Missing" ends the whole walk,
        // so the children after it stay without labels too.
        foreach (var child in childs.Skip(1).Where(child => !areModels || child.Parent == Transform)
            .TakeWhile(static child => !child.Name.Contains("Missing")))
        {
            if (areModels) LabelModel(AddLabel(child, new Vector3(0, 2.5f, 0), 0.1f));
            else if (s_spriteKinds.Any(child.Name.Contains)) LabelSprite(AddLabel(child, new Vector3(0, 0.2f, -0.8f), 0.2f));
        }

        static void LabelModel(WorldText label)
        {
            label.FontSize = 30;
            label.Transform.LocalEuler = new Vector3(0, 180, 0);
        }

        static void LabelSprite(WorldText label)
        {
            label.FontStyle = FontStyle.Bold;
            // This sets Euler and not LocalEuler, so the tilt doesn't depend on how the figure is
            // turned.
            label.Transform.Euler = new Vector3(45, 0, 0);
        }
    }

    protected override void Step()
    {
        if (isChangeTex != _seen.ChangeTex)
        {
            foreach (var skin in listMat.Where(static skin => skin.SharedMaterial?.Name.Contains("blue") == true))
            {
                skin.Material.Values.SetFloat("_ChangeTex", isChangeTex ? 1 : 0);
                skin.Material.Values.SetFloat("_Rim", isChangeTex ? 1 : 0);
            }
        }
        if (isname != _seen.Name)
        {
            Debuger.Log($"{isname}||{_seen.Name}");
            Debuger.Log($"{listText.Count}");
            listText.ForEach(label => label.Get<MeshRenderer>()!.Enabled = isname);
        }
        // Stored only after both comparisons. The field starts with the defaults of the two
        // settings, so a scene that sets other values has them applied in the first step.
        _seen = (isChangeTex, isname);
    }

    WorldText AddLabel(Transform figure, Vector3 place, float characterSize)
    {
        var label = new SceneObject(LabelName, figure) { Transform = { LocalPosition = place } }.Add<WorldText>();
        label.Content = figure.Name;
        label.Anchor = TextAnchor.MiddleCenter;
        label.CharacterSize = characterSize;
        listText.Add(label);
        return label;
    }
}
