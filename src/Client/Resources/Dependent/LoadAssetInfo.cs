using Engine.Content;

namespace Client.Resources.Dependent;

/// <summary>
/// A bundle that is being opened, or is queued for that. The request is null while it is queued, and if the file couldn't be opened.
/// </summary>
readonly record struct LoadAssetInfo(ABPackageInfo packageInfo, BundleRequest? ABCreateRequest = null);
