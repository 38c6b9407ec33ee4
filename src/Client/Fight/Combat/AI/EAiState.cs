namespace ZorvGame;

/// <summary>The states of an AI. None ever enters the first or the last.</summary>
enum EAiState { AiState_Invalid, AiState_Idle, AiState_Combat, AiState_Approach, AiState_Patrol, AiState_Follow, AiState_Flee }
