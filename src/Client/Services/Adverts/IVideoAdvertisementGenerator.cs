namespace Advertisement;

/// <summary>Makes the adverts of one placement at one ad network. The setters return the generator.</summary>
interface IVideoAdvertisementGenerator
{
    IVideoAdvertisement Generate();
    IVideoAdvertisementGenerator SetAsTest();

    /// <summary>Without forever, the generator enables itself again after a while.</summary>
    IVideoAdvertisementGenerator Disable(bool forever);
    IVideoAdvertisementGenerator Enable();
    bool IsEnable();
}
