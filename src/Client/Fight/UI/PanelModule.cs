namespace ZorvGame;

/// <summary>A module that attaches a panel of the class T to its loaded object.</summary>
abstract class PanelModule<T>(LogicModuleIndex index) : Widget(index) where T : UIBase, new()
{
    /// <summary>Null while the panel isn't loaded.</summary>
    public T? m_ui => (T?)m_View;

    protected override void Init() => GetUI<T>();
}
