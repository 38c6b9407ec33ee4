namespace BTGuide.Editor.Config;

/// <summary>A dialog's buttons: none, continue, confirm or cancel, confirm, fight, go, or go and look.</summary>
enum DialogButtonStatus
{
    无 = 1,
    继续 = 2,
    确认或取消 = 3,
    确认 = 4,
    战斗 = 5,
    前往 = 6,
    前往查看 = 7,
}
