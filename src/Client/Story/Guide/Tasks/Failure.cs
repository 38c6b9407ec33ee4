/*
 * Fails on its first step, which makes a Sequence around it fail.
 */
using Engine.Trees;

namespace BTGuide.Tasks;

sealed class Failure : TreeTask
{
    protected override TreeStatus OnStep() => TreeStatus.Failure;
}
