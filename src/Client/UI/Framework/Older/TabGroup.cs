using Client.Common;
using Engine.Objects;

namespace Client.UI.Framework.Older;

/// <summary>Shows one tab of a list, with everything below it, and hides the others. Choosing a tab that isn't listed hides all.</summary>
sealed class TabGroup
{
    readonly List<Transform> m_tab = [];

    public void AddTab(Transform tab) => m_tab.Add(tab);

    public void DelTab(Transform tab) => m_tab.Remove(tab);

    public void DelAll() => m_tab.Clear();

    public void SetTab(Transform? tab) => Show(m_tab, tab);

    public void SetTab(string? name) => Show(m_tab, name);

    internal static void Show(List<Transform> tabs, Transform? chosen)
    {
        for (var i = 0; i < tabs.Count; i++) Util.SetActive(tabs[i], chosen != null && tabs[i] == chosen);
    }

    internal static void Show(List<Transform> tabs, string? name)
    {
        for (var i = 0; i < tabs.Count; i++) Util.SetActive(tabs[i], !string.IsNullOrEmpty(name) && tabs[i]?.Name == name);
    }
}
