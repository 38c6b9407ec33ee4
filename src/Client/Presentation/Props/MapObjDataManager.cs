using Engine.Objects;

namespace Client.Presentation.Props;

/// <summary>Stores a map's name and size on its template. The client itself doesn't read them.</summary>
sealed class MapObjDataManager : Behaviour
{
    [Setting] public string MapName = "";
    [Setting] public int CellCount = 400;
}
