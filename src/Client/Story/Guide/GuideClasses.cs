using BTGuide.Editor.Config;
using BTGuide.Plot;
using BTGuide.Trigger;
using Engine.Lua;
using Engine.Trees;

namespace BTGuide;

/// <summary>What scripts see of guides and their trees.</summary>
[LuaClasses(typeof(BehaviourTree), Only = "Load Run Stop IsRunning Status FindTask")]
[LuaClasses(typeof(TreeTask), typeof(TreeStatus), typeof(BehaviorExtend))]
[LuaClasses(typeof(TriggerActionSelector), typeof(TriggerGuide), typeof(TriggerCondition), typeof(TriggerConditionInScene),
    typeof(TriggerConditionViewShow), Under = "BTGuide.Trigger")]
[LuaClasses(typeof(Plot.Plot), typeof(PlotClick), typeof(PlotDialog), typeof(PlotDialogFocus), typeof(PlotMessageFocus),
    typeof(PlotNotifyMessage), typeof(PlotWaitMessage), typeof(PlotCondition), typeof(GuideOpera), typeof(Condition), typeof(Focus),
    typeof(Dialog), typeof(Dialog2), typeof(Message), typeof(MessageHead), typeof(MessageBody), typeof(Plot.KeyValuePair),
    Under = "BTGuide.Plot")]
[LuaClasses(typeof(SceneType), typeof(ActionType), typeof(ConditionType), typeof(ForceType), typeof(PlotForceType),
    typeof(StartOperationType), typeof(MaskType), typeof(FocusType), typeof(ClickType), typeof(ArrowTowardsType),
    typeof(HintPositionType), typeof(DialogCharacterStyle), typeof(PlotFinishType), typeof(DialogButtonStatus),
    typeof(ModelShowRhythm), typeof(ModelHideRhythm), Under = "BTGuide.Editor.Config")]
static partial class GuideClasses;
