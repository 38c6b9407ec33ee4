using Engine.Content;

namespace Client.Resources.Dependent;

/// <summary>A queued or running open. The request is null while it is queued, and if the file couldn't be opened.</summary>
readonly record struct LoadAssetInfo(ABPackageInfo packageInfo, BundleRequest? ABCreateRequest = null);
