/*
 * Succeeds on its first step, so a Sequence moves on past it.
 */
using Engine.Trees;

namespace BTGuide.Tasks;

sealed class Success : TreeTask
{
    protected override TreeStatus OnStep() => TreeStatus.Success;
}
