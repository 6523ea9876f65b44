/*
 * Saves a target as its kind, its number among that kind and the index of its community, and finds
 * it again from these. Identify derives the kind from the components on the object, and TryRestore
 * turns the kind back into a typed lookup through Find. Both are told whether the project may do
 * without a target, which decides if a missing one is an error.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>A project's target in a save: what kind of thing it is, and its number among those.</summary>
[Serializable]
public sealed class ProjectTargetPersistentData
{
    /// <summary>
    /// Null stands for no target at all, None for an object on which Identify knew no component.
    /// </summary>
    public enum TargetType
    {
        None = 0,
        Null = 1,
        Wrackle = 2,
        Construction = 3,
        Boat = 4,
        Agent = 5,
        Marker = 6,
        Landmark = 7,
        Decoration = 8,
    }

    public TargetType Type;
    public int CommunityPersistentIndex;
    public int PersistentIndex;

    public ProjectTargetPersistentData(SceneObject? target, bool allowTargetTypeNull)
    {
        (Type, var identity, var community) = Identify(target);
        // With -1 for a missing number, Find refuses the lookup and IsNull reports the record as
        // empty.
        PersistentIndex = identity?.PersistentIndex ?? -1;
        CommunityPersistentIndex = Community.ReturnCommunityIndex(community);
        if (identity is null && !allowTargetTypeNull)
            Log.Error($"Target \"{target}\" does not have a valid target component; persistence will not work as intended!");
    }

    public bool TryRestore(out SceneObject? target, bool allowTargetTypeNull)
    {
        target = null;
        // This is settled before the community is checked, as a missing target has none. Where
        // null is allowed the call succeeds with a null target, so callers must expect that.
        if (Type == TargetType.Null)
        {
            if (!allowTargetTypeNull) Log.Error("A null reference was persisted as project target!");
            return allowTargetTypeNull;
        }
        // Identify gives landmarks and wrackles no community, so their index isn't tested. For the
        // other kinds it must be valid, though the lookup itself goes by PersistentIndex alone.
        var needsCommunity = Type is not (TargetType.Landmark or TargetType.Wrackle);
        if (needsCommunity && !Community.Communities.IsValidIndex(CommunityPersistentIndex))
        {
            Log.Error("Unable to restore project target, community could not be found!");
            return false;
        }
        target = Type switch
        {
            TargetType.Wrackle => Find<Wrackle>(),
            TargetType.Construction => Find<Construction>(),
            TargetType.Boat => Find<Boat>(),
            TargetType.Agent => Find<Agent>(),
            TargetType.Marker => Find<Marker>(),
            TargetType.Landmark => Find<Landmark>(),
            TargetType.Decoration => Find<Decoration>(),
            _ => null,
        };
        // None and unknown kinds end here too, since the switch gives null for them.
        if (!target.Exists()) Log.Error($"Unable to restore {Type} as project target!");
        return target.Exists();
    }

    SceneObject? Find<T>() where T : Component, IPersistentReference =>
        PersistentIndex >= 0 && PersistentReference<T>.TryReturnReference(PersistentIndex, out var found)
            ? found.SceneObject
            : null;

    static (TargetType, IPersistentReference?, Community?) Identify(SceneObject? target)
    {
        // The first match decides: an object with both a Boat and a Construction is saved as a
        // boat. A new kind needs a branch here and one in TryRestore.
        if (!target.Exists()) return (TargetType.Null, null, null);
        if (target.TryGet<Wrackle>(out var debris)) return (TargetType.Wrackle, debris, null);
        if (target.TryGet<Boat>(out var boat)) return (TargetType.Boat, boat, boat.Buildable.Community);
        if (target.TryGet<Construction>(out var site)) return (TargetType.Construction, site, site.Buildable.Community);
        if (target.TryGet<Agent>(out var agent)) return (TargetType.Agent, agent, agent.Community);
        if (target.TryGet<Marker>(out var marker)) return (TargetType.Marker, marker, marker.Community);
        if (target.TryGet<Landmark>(out var landmark)) return (TargetType.Landmark, landmark, null);
        if (target.TryGet<Decoration>(out var decoration)) return (TargetType.Decoration, decoration, decoration.Community);
        return (TargetType.None, null, null);
    }
}

public static class ProjectTargetPersistentDataExtensions
{
    /// <summary>
    /// Records of kind Null count as well, because their number is -1.
    /// </summary>
    public static bool IsNull([NotNullWhen(false)] this ProjectTargetPersistentData? target) =>
        target is null || target.PersistentIndex < 0;
}
