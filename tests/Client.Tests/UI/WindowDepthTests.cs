/*
 * Checks where a window lands among its siblings when it gets a fixed or an automatic depth. Each
 * case is a line of sibling names, which Check turns into real windows before it moves "x" and
 * compares the new order and depth.
 */
using System.Globalization;
using Client.UI.Framework;
using Xunit;

namespace Client.Tests.UI;

/// <summary>
/// Siblings are named by their depth: "x" is the window that moves, "h" marks a hidden one and "t" one that is hidden for a while.
/// </summary>
public sealed class WindowDepthTests : UITest
{
    /// <summary>
    /// An equal depth counts as below: at 1000, "x" stands after "1000". Windows marked "h" are
    /// passed over, those marked "t" are not. A negative depth becomes 0 and puts "x" at the very
    /// front.
    /// </summary>
    [Theory]
    [InlineData("1000 3000 x", 2000, "1000 x 3000", 2000)]
    [InlineData("x 1000 3000", 2000, "1000 x 3000", 2000)]
    [InlineData("x 1000 h3000", 2000, "1000 h3000 x", 2000)]
    [InlineData("1000 t3000 x", 1000, "1000 x t3000", 1000)]
    [InlineData("h1000 2000 x", -5, "x h1000 2000", 0)]
    public void A_fixed_depth_stands_below_the_first_deeper_window(string before, int depth, string after, int expected) =>
        Check(before, window => window.SetStaticDepth(depth), after, expected);

    /// <summary>
    /// The band is given in thousands, so 0 to 10 leaves out 12000. The result is the next full
    /// thousand above the deepest window: 2500 gives 3000, and 3000 gives 4000. An empty band gives
    /// its lower end, 3 thousand, and "x" goes last.
    /// </summary>
    [Theory]
    [InlineData("1000 2500 12000 x", 0, 10, "1000 2500 x 12000", 3000)]
    [InlineData("x 1000 2500 12000", 0, 10, "1000 2500 x 12000", 3000)]
    [InlineData("x 1000 h4000 6000", 3, 5, "1000 h4000 6000 x", 3000)]
    [InlineData("0 1000 x", -1, -1, "0 x 1000", 1000)]
    [InlineData("2000 t2000 x 12000", 0, 10, "2000 t2000 x 12000", 3000)]
    [InlineData("3000 1000 x", 0, 10, "3000 x 1000", 4000)]             // a message moved the low window last
    public void An_automatic_depth_stands_above_the_deepest_window_of_its_band(string before, int min, int max, string after,
        int expected) =>
        Check(before, window => window.SetAutoDepth(min, max), after, expected);

    static void Check(string before, Action<ZVUIWindow> move, string after, int expected)
    {
        foreach (var name in before.Split(' '))
        {
            // The digits in the name are the depth, and "x" starts at 0.
            var sibling = Window(name, name == "x" ? 0 : int.Parse(name.Trim('h', 't'), CultureInfo.InvariantCulture)).SceneObject;
            if (name[0] is 'h' or 't') sibling.Layer = name[0] == 'h' ? ZVUIWindow.GetUIHideLayer() : ZVUIWindow.GetUIHideTempLayer();
        }
        var window = ZVUIManager.GetViewTrans("x")!.Get<ZVUIWindow>()!;
        move(window);
        Assert.Equal((after, expected, expected), (ChildNames(window.Transform.Parent!), window.Depth, window.SortingOrder));
    }
}
