using System.Collections;

namespace Client.Tools.Menu;

/// <summary>The hooks through which the start menu would drive an agent for automated tests. This client has no such agent.</summary>
static class AutoTest
{
    public static void StartTest(string testId, string version) { }

    public static void StopTest() { }

    /// <summary>Empty while no test is being recorded.</summary>
    public static string GetTestId() => "";

    public static IEnumerator RequestRecordUpload()
    {
        yield break;
    }

    public static IEnumerator RequestExecuteUpload()
    {
        yield break;
    }
}
