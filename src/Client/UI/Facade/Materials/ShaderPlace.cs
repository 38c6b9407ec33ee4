namespace Client.UI.Facade;

/// <summary>Where a shader value is written, which decides who sees it.</summary>
enum ShaderPlace
{
    /// <summary>The renderer's own copy of its material, which is made at the first write.</summary>
    Own,

    /// <summary>The material as it is, for all who share it.</summary>
    Shared,

    /// <summary>The renderer's property block, which leaves the materials alone.</summary>
    Block,

    /// <summary>The property block of one material slot.</summary>
    SlotBlock,
}
