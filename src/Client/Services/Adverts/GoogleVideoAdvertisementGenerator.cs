/*
 * Keeps application, placement and verification ids for a network that can't serve adverts.
 * IsDefine is false, so Enable changes nothing, IsEnable stays false and the manager skips this
 * generator. Generate still returns an object, whose Load and Show report failure.
 */
namespace Advertisement;

/// <summary>The generator of an ad network that isn't in the build. It only keeps its settings.</summary>
sealed class GoogleVideoAdvertisementGenerator(string? androidApplicationId, string? iosApplicationId, string? androidPlacementId,
    string? iOsPlacementId)
    : BaseVideoAdvertisementGenerator(androidPlacementId, iOsPlacementId)
{
    /// <summary>
    /// Field initializers run before the base constructor, so if both this id and the placement id
    /// are empty, the exception is about this one. The iOS id is not checked.
    /// </summary>
    internal readonly string mApplicationId =
        string.IsNullOrEmpty(androidApplicationId)
            ? throw new ArgumentException("application id could not be a null or empty value")
            : androidApplicationId;

    internal readonly string? mIOSApplicationId = iosApplicationId;
    internal string? mUserId, mCustomData, mTestDeviceId;

    /// <summary>
    /// The default application id isn't empty, so it passes the check above and only the placement
    /// id can be refused.
    /// </summary>
    public GoogleVideoAdvertisementGenerator(string? androidPlacementIds, string? iOSPlacementIds)
        : this(GetDefaultAndroidApplicationId(), GetDefaultIOSApplicationId(), androidPlacementIds, iOSPlacementIds) { }

    public static string GetDefaultAndroidApplicationId() => "invalid application id";

    public static string GetDefaultIOSApplicationId() => GetDefaultAndroidApplicationId();

    public GoogleVideoAdvertisementGenerator SetTestDeviceId(string? deviceId)
    {
        mTestDeviceId = deviceId;
        return this;
    }

    public GoogleVideoAdvertisementGenerator EnableServerVerification(string? userId, string? customData)
    {
        mUserId = userId;
        mCustomData = customData;
        return this;
    }

    public override IVideoAdvertisement Generate() => new InvalidAdvertisement();

    protected override bool IsDefine() => false;

    /// <summary>
    /// Ignores the id it is given, so after SetAsTest GetPlacementId returns this text.
    /// </summary>
    protected override string GetTestPlacementId(string id) => "invalid placement id";
}
