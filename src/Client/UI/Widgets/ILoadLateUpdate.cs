namespace Client.UI.Widgets;

/// <summary>A widget that loads its assets late in the frame, when all frame steps have said what it should show.</summary>
interface ILoadLateUpdate
{
    void OnLoadLateUpdate();
}
