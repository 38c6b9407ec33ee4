namespace Client.Net;

/// What a request is for, as its sender sees it. Never sent.
enum REQUEST_TYPE
{
    INIT = 1,
    LOG = 12,
}
