namespace ZorvGame;

/// <summary>eRS_None is a resource that waits in a queue; eRS_NoFile one whose load has failed.</summary>
enum eResourceState { eRS_None, eRS_Loading, eRS_Loaded, eRS_NoFile, eRS_Destroy }
