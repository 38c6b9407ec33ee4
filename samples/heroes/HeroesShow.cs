/*
 * Opens the Heroes window and, when headless, tests it in a fixed order, since each step starts
 * from the hero and team that the one before left. UntilShown joins the steps: it holds the
 * coroutine until the showcase has caught up with the clicks. After the window is closed and its
 * leftovers are checked, _hasReloaded is set and the UI reloaded; the next run of Play then only
 * compares the team with the one that ChangeTeam made.
 */
using System.Collections;
using System.Numerics;
using Client.UI.Facade;
using Engine.Drawing;
using Engine.Routines;
using Engine.Scenes;
using Engine.UI.Meshes;
using ZorvGame;

namespace Samples;

/// <summary>
/// Opens the Heroes screen. A headless run chooses heroes quickly, turns one and changes the team, and looks again after a reload.
/// </summary>
sealed class HeroesShow : PlaceShow
{
    const string Window = "Heroes", Details = "frame/details/";

    bool _hasReloaded;

    static HeroPhotoMgr Showcase => HeroPhotoMgr.Instance;
    static NewEntity? Model => Showcase.curPhoto?.m_boneEnt;
    /// <summary>
    /// Null while the window is closed, because its part isn't found then.
    /// </summary>
    static Texture? Picture => Part(Window, "frame/stage/picture")?.Get<RawImage>()!.Texture;
    static string Team => (string)Lua("return table.concat(require('shared.team').heroes(), ' ')")!;

    protected override IEnumerator Play()
    {
        Lua("require('shared.windows').open(require 'heroes')");
        if (!IsHeadless) yield break;
        if (_hasReloaded)
        {
            yield return UntilShown(4);
            Check(Team == "4 1 3 5", "the server has kept the team");
            Sample.End();
            yield break;
        }
        yield return UntilShown(1);
        yield return ChooseQuickly();
        yield return TurnAndNear();
        yield return ChangeTeam();

        var cameras = Camera.All.Count;
        // Kept from before the click, as the window can't be asked afterwards. The variable still
        // holds its reference when it is compared with null below, so that check relies on
        // Texture's equality treating a destroyed texture as null.
        var picture = Picture;
        yield return Click(Window, "frame/btn_close");
        yield return Until(() => Part(Window) == null, "the window closed");
        // One camera fewer than before, since the showcase's own camera must go with the window.
        Check(Showcase.m_listPohot.Count == 0 && Scene.Find("photo_100004") == null && Camera.All.Count == cameras - 1 && picture == null,
            "no set is left");
        _hasReloaded = true;
        ZVUINew.Reload();
    }

    IEnumerator ChooseQuickly()
    {
        var cameras = Camera.All.Count;
        var entities = Models();
        List<Texture?> pictures = [];
        for (var change = 1; change <= 20; change++)
        {
            pictures.Add(Picture);
            // Goes round the five buttons beginning with the second: change 1 presses 2, change 4
            // presses 5, change 5 presses 1. Change 20 presses 1 again, which is why hero 1 is
            // awaited after the loop.
            yield return Click(Window, $"frame/[{change % 5 + 1}]btn_hero");
            // A pause after every fourth click gives some heroes time to begin appearing, while
            // the others are replaced at once.
            if (change % 4 == 0) yield return Wait.Seconds(0.3);
        }
        yield return UntilShown(1);
        // Each picture noted on the way must be gone or be the one now shown, so none is left over
        // from a skipped hero.
        Check(Showcase.m_listPohot.Count == 1 && Camera.All.Count == cameras && Models() == entities
            && pictures.TrueForAll(picture => picture == null || picture == Picture),
            "twenty changes leave one set, one camera and one picture");
        Check(!Part(Window, "frame/stage/waiting")!.SceneObject.Active, "the dots rest behind the picture");

        // Sounds are taken off the number of entities, so that one starting or ending between the
        // two counts doesn't matter.
        static long Models() => EntityMgr.Instance.GetEntitysNum() - SoundMgr.Instance.Count;
    }

    IEnumerator TurnAndNear()
    {
        var yaw = Model!.GetRotate().Y;
        yield return Drag(ScreenPoint(Part(Window, "frame/stage")!), new Vector2(100, 0));
        // Old yaw minus new, so dragging 100 to the right must lower the yaw by 30 to 90.
        Check(yaw - Model!.GetRotate().Y is > 30 and < 90, "a drag to the right turned the hero's face to the right");

        var camera = Scene.Find("photo_100001")!.GetBelow<Camera>()!.Transform;
        yield return Click(Window, "frame/btn_view");
        yield return Until(() => camera.LocalPosition == HeroPhotoMgr.GetShowData(1)!.CamNearPos, "the camera came near");
    }

    IEnumerator ChangeTeam()
    {
        // Hero 1 is still chosen from the steps before and leads the team, so this press must be
        // refused with a notice.
        yield return Click(Window, Details + "btn_member");
        yield return Until(() => Shown("Notice", "frame/label").StartsWith("The leader must", StringComparison.Ordinal),
            "the leader can't stay at home");
        yield return Click(Window, "frame/[2]btn_hero");
        yield return Click(Window, Details + "btn_member");
        yield return Until(() => Team == "1 3 4 5" && Shown(Window, "frame/[2]btn_hero/status") == "At home",
            "the shield bearer stays at home");
        yield return Click(Window, "frame/[4]btn_hero");
        yield return Click(Window, Details + "btn_lead");
        // The new leader moves to the front and the others keep their order: 1 3 4 5 becomes 4 1 3
        // 5.
        yield return Until(() => Team == "4 1 3 5" && Shown(Window, "frame/[4]btn_hero/status") == "Leader", "the firework maker leads");
        yield return UntilShown(4);
    }

    IEnumerator UntilShown(int hero)
    {
        // A picture alone isn't enough, as it may belong to the previous hero: no photo may be
        // waiting either, and the model must have this hero's skin.
        yield return Until(() => Picture != null && Showcase.nextPhoto == null
            && Model?.m_entityInfo.m_resID == BattleTables.Hero(hero)!.SkinID, $"hero {hero} shows");
        yield return Wait.Seconds(0.6);
    }
}
