// Turns content as people write it into the files that the program reads.
// Packer models RECIPE...: writes a glTF file beside each recipe of a figure.
using Packer.Models;

if (args is not ["models", .. var recipes])
{
    Console.Error.WriteLine("Packer models RECIPE...");
    return 2;
}
try
{
    foreach (var recipe in recipes) new FigureWriter(FigureRecipe.Read(recipe)).Save(recipe.Replace(".recipe.json", ".glb", StringComparison.Ordinal));
    return 0;
}
catch (Exception e) when (e is IOException or FormatException)
{
    Console.Error.WriteLine($"error: {e.Message}");
    return 1;
}
