namespace Client.City.Figures.Records;

/// <summary>An empty record that scripts can create.</summary>
sealed class DataStruct;
