namespace Client.Diagnostics;

/// <summary>The kinds of behaviour log records. A record carries the name in lower case.</summary>
enum CB_LOG_TYPE
{
    OTHER = 0,
    LOADING = 1,
    NEW_USER = 2,
    ERROR = 4,
    APPLE_AD = 5,
    SDK = 6,
}
