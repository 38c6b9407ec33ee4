/*
 * Keeps the placement, the host object and the verification ids for a network that can't serve
 * adverts. Because IsDefine is false, IsEnable is false too and the manager passes over this
 * generator; an advert made by calling Generate directly reports failure on Load and Show.
 */
using Engine.Objects;

namespace Advertisement;

/// <summary>The generator of an ad network that isn't in the build. It only keeps its settings.</summary>
sealed class FacebookVideoAdvertisementGenerator(string? androidPlacementId, string? iOsPlacementId, SceneObject? hostObject)
    : BaseVideoAdvertisementGenerator(androidPlacementId, iOsPlacementId)
{
    const string FACEBOOK_TEST_ID_PREFIX = "VID_HD_16_9_15S_APP_INSTALL#";

    /// <summary>
    /// Runs before the base constructor, so the shared object may be created even if the placement
    /// id is then refused.
    /// </summary>
    internal readonly SceneObject mHostObject = hostObject.OrNull() ?? AdvertisementUtils.GetSharedObject(null);
    internal string? mUserId, mRewardId;

    public FacebookVideoAdvertisementGenerator EnableServerVerification(string? userId, string? rewardId)
    {
        mUserId = userId;
        mRewardId = rewardId;
        return this;
    }

    public override IVideoAdvertisement Generate() => new InvalidAdvertisement();

    protected override bool IsDefine() => false;

    protected override string GetTestPlacementId(string id)
    {
        // The id "123" becomes "VID_HD_16_9_15S_APP_INSTALL#123"; one that has the prefix anywhere
        // stays as it is.
        if (!id.Contains(FACEBOOK_TEST_ID_PREFIX, StringComparison.Ordinal)) return FACEBOOK_TEST_ID_PREFIX + id;
        new AdvertLog(nameof(FacebookVideoAdvertisementGenerator)).Info("the placement id is test id already");
        return id;
    }
}
