namespace Advertisement;

/// <summary>What a generator without an ad network makes: it fails to load and to show.</summary>
sealed class InvalidAdvertisement : BaseVideoAdvertisement
{
    const string Reason = "invalid advertisement";

    public override void Load() => CallOnLoadFailedListener(Reason);
    public override void Show() => CallOnAdvertisementPerformFailedListener(Reason);
    public override bool IsLoaded() => false;
    public override bool IsPerformed() => true;
    public override bool IsSingleton() => false;
    public override string GetName() => "Invalid Advertisement";
    public override long GetInvalidTime() => VALID_TIME_INFINITE;
    protected override void OnForceDestroy() { }
}
