namespace DevServer.Game;

/// <summary>A player can't be written to the disk, for example because it is full. The same command may succeed later.</summary>
sealed class UnsavedException(string message, Exception cause) : IOException(message, cause);
