using Engine.Objects;

namespace Client.UI.Framework.Older;

/// <summary>A TabGroup as a component, whose tabs a template lists.</summary>
sealed class TabGroupGameobject : Behaviour
{
    [Setting] public List<Transform> m_tab = [];

    public void SetTab(Transform? tab) => TabGroup.Show(m_tab, tab);

    public void SetTab(string? name) => TabGroup.Show(m_tab, name);
}
