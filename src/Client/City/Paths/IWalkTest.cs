namespace Client.City.Paths;

/// <summary>What GridLines asks of a grid. Implement it with a struct, so that the calls are inlined.</summary>
interface IWalkTest
{
    int Width { get; }
    int Height { get; }

    bool CanWalk(int x, int y);
}
