/*
 * A callback without arguments or result, so its target must carry any context.
 */
namespace ZorvGame;

delegate void MoveCallBack();
