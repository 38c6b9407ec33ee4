using Packer.Maps;

namespace DevServer.Game;

/// <summary>
/// The land of the world map, as its recipe is now. Clients get their map from the same recipe, so both know the same camps.
/// </summary>
public sealed class LandFile(string recipe)
{
    Land? _land;
    DateTime _written;

    /// <summary>While an edited recipe has a mistake, the land stays as it was.</summary>
    public Land Land
    {
        get
        {
            var written = File.GetLastWriteTimeUtc(recipe);
            if (_land != null && written == _written) return _land;
            try
            {
                _land = new Land(recipe);
            }
            catch (FormatException) when (_land != null)
            {
                // The publisher tells of the mistake.
            }
            _written = written;
            return _land;
        }
    }
}
