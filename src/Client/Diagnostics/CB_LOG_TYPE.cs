namespace Client.Diagnostics;

/// <summary>Kinds of behaviour-log records; a record has the name in small letters.</summary>
enum CB_LOG_TYPE
{
    OTHER = 0,
    LOADING = 1,
    NEW_USER = 2,
    ERROR = 4,
    APPLE_AD = 5,
    SDK = 6,
}
