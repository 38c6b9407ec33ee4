using Engine.Content;
using Packer.Bundles;
using Packer.Making;

namespace Packer.Pictures;

/// <summary>Makes a bundle of each picture in a folder, so that the client downloads only the icons that it shows.</summary>
static class IconMaker
{
    public static void Make(Job job)
    {
        foreach (var file in job.Files())
            job.Write(Path.GetFileNameWithoutExtension(file.Name) + AssetBundle.Ending,
                BundleMaker.Pack([new(Path.GetFileName(file.Name), file.Read())]));
    }
}
