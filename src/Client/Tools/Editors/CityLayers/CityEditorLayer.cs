namespace Client.Tools.Editors.CityLayers;

/// <summary>Areas, buildings and gems. The menu shows these names.</summary>
enum CityEditorLayer { 分区层, 建筑层, 宝石层 }
