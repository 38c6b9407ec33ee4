using Client.Data;
using Engine.Objects;

namespace Client.UI.Framework.Handlers;

/// <summary>Holds the reward that its object shows, for whoever handles a click on it.</summary>
sealed class RewardForm : Behaviour
{
    public Reward? m_reward;
}
