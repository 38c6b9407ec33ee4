namespace ZorvGame;

/// <summary>How far a module's panel has loaded. LoadFinish also follows a load that failed.</summary>
enum WidgetStatus { Initialize, TemplateLoading, LoadFinish }
