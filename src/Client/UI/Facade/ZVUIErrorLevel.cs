namespace Client.UI.Facade;

/// <summary>How a facade reports a missing object: as an error line, or by throwing.</summary>
enum ZVUIErrorLevel { Error = 0, Exception = 1 }
