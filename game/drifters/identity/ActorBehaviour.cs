using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>The body of a creature that can belong to a community: a drifter or a bird.</summary>
public abstract class ActorBehaviour : SceneBehaviour, IPanelContext
{
    public Community? Community { get; set; }

    public abstract PanelID PanelID { get; }

    /// <summary>As the player knows it.</summary>
    public abstract new string Name { get; }

    [MemberNotNullWhen(true, nameof(Community))]
    public bool IsInPlayerCommunity() => Community is not null && Community.IsPlayerCommunity();

    public virtual void PrepareForRescue() { }

    public abstract void Rescue(Project? rescueProject, Boat? rescueBoat);
}
