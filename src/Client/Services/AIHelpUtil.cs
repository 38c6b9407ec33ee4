namespace Client.Services;

/// <summary>Stand-in for the customer support service.</summary>
static class AIHelpUtil
{
    public static void InitAIHelp() => StandIn.Note("Customer support starts");

    public static void UpdateLanguage(string language) => StandIn.Note($"Customer support speaks {language}");
}
