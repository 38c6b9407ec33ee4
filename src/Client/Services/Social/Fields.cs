namespace Client.Services.Social;

/// <summary>The fields that a profile request can ask for.</summary>
static class Fields
{
    public const string ID = "id", FIRST_NAME = "first_name", LAST_NAME = "last_name", MIDDLE_NAME = "middle_name", NAME = "name",
        NAME_FORMAT = "name_format",
        SHORT_NAME = "short_name", EMAIL = "email", PICTURE = "picture", FRIENDS = "friends{id,name,first_name,picture}",
        APP_REQUESTS = "apprequests.limit(100)";

    /// <summary>Those whose value is a plain text, which the manager keeps.</summary>
    public static readonly string[] Texts = [FIRST_NAME, LAST_NAME, MIDDLE_NAME, NAME, NAME_FORMAT, SHORT_NAME, EMAIL];

    public static readonly string[] Base = [ID, .. Texts, PICTURE];

    public static readonly string[] All = [.. Base, FRIENDS, APP_REQUESTS];
}
