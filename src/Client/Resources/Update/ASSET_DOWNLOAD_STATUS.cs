/*
 * Tracks one download's progress; the last three values make the queue drop it.
 */
namespace Client.Resources.Update;

enum ASSET_DOWNLOAD_STATUS
{
    TO_DOWNLOAD = 0,
    DOWNLOADING = 1,
    DOWNLOAD_SUC = 2,
    DOWNLOAD_FAILED = 3,
    DOWNLOAD_DISKFULL = 4,
}
