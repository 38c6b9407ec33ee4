using Packer.Making;

namespace Packer.Models;

/// <summary>The ways from recipes to glTF files.</summary>
static class ModelMaker
{
    /// <summary>Makes "NAME.glb" of "NAME.recipe.json".</summary>
    public static void MakeOne(Job job)
    {
        var library = new RecipeLibrary(job.Source, file => job.Uses(file));
        job.Write(job.Stem + ".glb", Make(library.Read(job.Source), library));
    }

    /// <summary>Makes "NAME.glb" for each name in a JSON list of recipes.</summary>
    public static void MakeListed(Job job)
    {
        var library = new RecipeLibrary(job.Source, file => job.Uses(file));
        foreach (var name in library.Parse<string[]>(job.Source)) job.Write(name + ".glb", Make(library.Find(name, job.Source), library));
    }

    public static byte[] Make(string recipe)
    {
        var library = new RecipeLibrary(recipe, static _ => { });
        return Make(library.Read(recipe), library);
    }

    static byte[] Make(Recipe recipe, RecipeLibrary library) =>
        SourceErrors.Naming(recipe.File, () => GlbWriter.Write(new ModelBuilder(recipe, library)));
}
