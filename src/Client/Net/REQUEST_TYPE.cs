namespace Client.Net;

/// <summary>What a request is for, as its sender sees it. Never sent.</summary>
enum REQUEST_TYPE
{
    INIT = 1,
    LOG = 12,
}
