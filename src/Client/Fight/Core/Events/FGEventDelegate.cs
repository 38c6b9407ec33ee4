/*
 * Listener signature of FG_EventSystemMgr, which finds duplicates and removals by delegate
 * equality; payload is null if none is dispatched.
 */
namespace ZorvGame;

delegate void FGEventDelegate(object? payload);
