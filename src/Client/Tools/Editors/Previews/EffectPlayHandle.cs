using Client.Common;
using Engine.Objects;
using Engine.UI.Controls;
using Engine.UI.Texts;

namespace Client.Tools.Editors.Previews;

/// <summary>
/// Shows the effects in a folder of the built-in resources one at a time, with buttons for the next and the previous one.
/// </summary>
sealed class EffectPlayHandle : Behaviour
{
    List<SceneObject> objs = [];
    int index;

    [Setting] public Text skill_name { get; set; } = null!;
    [Setting] public Button next_btn { get; set; } = null!;
    [Setting] public Button pre_btn { get; set; } = null!;
    [Setting] public string SkillPath { get; set; } = "Skill";

    /// <summary>The instance that is shown.</summary>
    public SceneObject? CurSkill { get; private set; }

    protected override void FirstStep()
    {
        next_btn.Clicked += () => Show(index + 1);
        pre_btn.Clicked += () => Show(index - 1);
        objs = BuiltIn.LoadAll<SceneObject>(SkillPath);
        Show(0);
    }

    void Show(int wanted)
    {
        if (objs.Count == 0)
        {
            skill_name.Content = $"There are no templates in the resources' folder \"{SkillPath}\".";
            return;
        }
        CurSkill?.DestroyNow();
        index = (wanted + objs.Count) % objs.Count;
        var template = objs[index];
        CurSkill = template.Copy(Transform);
        CurSkill.Transform.ResetLocal();
        CurSkill.Name = template.Name;
        skill_name.Content = "技能名字:" + template.Name;
    }
}
