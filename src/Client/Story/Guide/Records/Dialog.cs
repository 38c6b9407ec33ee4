/*
 * Adds movement, speaker and talk-check settings to the lines and buttons of DialogBase. The
 * switches IsExcuteFunc and IsCheckTalk decide, through the Enable properties, which settings
 * apply. The setters don't consult them, so a value stays stored while its switch is off.
 */
namespace BTGuide.Plot;

/// <summary>An older dialog record. No plot holds it, but scripts can still use it.</summary>
sealed class Dialog : DialogBase
{
    public bool IsExcuteFunc { get; set; }
    public string MovePosId { get; set; } = "";
    public string MoveBackPosId { get; set; } = "";
    public double MoveTime { get; set; }
    public double MoveBackTime { get; set; }
    public string MoveCallBack { get; set; } = "";
    public double MoveCallBackWaitTime { get; set; }
    /// <summary>
    /// Starts with one empty entry, as Descriptions does in the base class, so index 0 exists by
    /// default.
    /// </summary>
    public string[] SayingPerson { get; set; } = [""];
    public string[] PersonExpression { get; set; } = [""];
    public string[] RoleSlots { get; set; } = [""];
    public bool IsCheckTalk { get; set; }
    public string CheckTalkDoc { get; set; } = "";
    public string CheckButtonDoc { get; set; } = "";

    public bool EnableMovePosId => IsExcuteFunc;
    public bool EnableMoveBackPosId => IsExcuteFunc;
    public bool EnableMoveTime => IsExcuteFunc;
    public bool EnableMoveBackTime => IsExcuteFunc;
    public bool EnableMoveCallBack => IsExcuteFunc;
    public bool EnableMoveCallBackWaitTime => IsExcuteFunc;
    public bool EnableCheckTalkDoc => IsCheckTalk;
    public bool EnableCheckButtonDoc => IsCheckTalk;
}
