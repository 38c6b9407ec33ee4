/*
 * Holds wood, stone and gold together and adds them field by field.
 */
namespace Samples;

readonly record struct Stocks(int Wood, int Stone, int Gold)
{
    public static Stocks operator +(Stocks a, Stocks b) => new(a.Wood + b.Wood, a.Stone + b.Stone, a.Gold + b.Gold);
}
