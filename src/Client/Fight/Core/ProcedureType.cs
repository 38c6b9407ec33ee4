namespace ZorvGame;

/// <summary>How far the editor's battle has come.</summary>
enum ProcedureType { Launch, Loaded, Combat }
