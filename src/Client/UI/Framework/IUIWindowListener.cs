namespace Client.UI.Framework;

/// <summary>A widget that hears when its window is shown or hidden by layer, which neither enables nor disables it.</summary>
interface IUIWindowListener
{
    void OnWindowOpen(bool isFirstOpen);

    void OnWindowClose();
}
