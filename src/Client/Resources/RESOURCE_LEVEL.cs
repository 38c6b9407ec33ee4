namespace Client.Resources;

/// <summary>How rich the assets may be on this device; it follows the device level.</summary>
enum RESOURCE_LEVEL
{
    low = 0,
    medium = 1,
    high = 2,
}
