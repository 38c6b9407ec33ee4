namespace ZorvGame;

sealed class BundlePathInfo(string pkgName, string bundleName)
{
    public string pkgName = pkgName;
    public string bundleName = bundleName;
}
