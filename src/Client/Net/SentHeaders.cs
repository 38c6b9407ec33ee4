namespace Client.Net;

/// <summary>What one server has heard of the two JSON headers that every request carries.</summary>
sealed class SentHeaders
{
    public SentHeader Common { get; } = new("common_header");
    public SentHeader Extra { get; } = new("extra_info");

    /// <summary>The user id of the last request.</summary>
    public uint UserId { get; set; }
}
