namespace ZorvGame;

/// <summary>A model, effect or sound of the presentation. The battle logic only passes it on.</summary>
class NewEntity
{
    public int m_hid;
}
