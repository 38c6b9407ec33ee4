namespace Advertisement;

/// <summary>The events of an ad network that tells them by placement alone.</summary>
interface ISingletonAdvertisementListener
{
    void OnLoadSuccessfully(string placementId);
    void OnLoadFailed(string placementId, string? message);
    void OnAdvertisementPerformCompleted(string placementId);
    void OnAdvertisementPerformFailed(string placementId, string? message);
    void OnAdvertisementInvalid(string placementId);
    void OnAdvertisementClicked(string placementId);
}
