using Client.Tests.UI;
using Engine.Drawing;

namespace Client.Tests.Story;

/// <summary>
/// A UI root and a story stage, with a plain panel, a panel that can close, and a timeline that stops after half a second.
/// </summary>
public abstract class StoryTest : UITest
{
    protected StoryTest()
    {
        Stage = new StoryStage();
        Allow("load asset has not init");                   // no assets are downloaded, so the subtitles keep their font
        Allow("Texts keep their own fonts");
        SpriteAtlas.Bringer = static (_, _) => { };         // the skin's pictures never come
        Stage.Write("panel.template.json", "{ 'name': 'panel', 'template': 'Story/ui/screen' }");
        Stage.Write("closing.template.json",
            "{ 'name': 'closing', 'template': 'Story/ui/card', 'CloseAnimation': { 'Animator': '.', 'StateName': 'close' } }");
        Stage.Write("cutscene.template.json",
            "{ 'name': 'cutscene', 'TimelinePlayer': { 'Timeline': 'cutscene' }, 'XNode_AnimationEvent': {} }");
        Stage.Write("cutscene.timeline.json",
            "{ 'Length': 1, 'Tracks': [{ 'Kind': 'CallTrack', 'Clips': [{ 'Start': 0.5, 'Method': 'StopTimeline', 'Argument': '0' }] }] }");
    }

    private protected StoryStage Stage { get; }

    protected void Play(string nodes)
    {
        Stage.WriteGraph("tale", nodes);
        Stage.Play("tale");
        Frames(2);
    }

    public override void Dispose()
    {
        Stage.Dispose();
        base.Dispose();
    }
}
