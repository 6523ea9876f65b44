/*
 * Gives tests short extension methods on towns, drifters and rigs, to bring a crew to a known
 * state and to read what it looks like or was told.
 */
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>What tests of drifters ask of a town.</summary>
static class Crew
{
    /// <summary>
    /// A drifter who strolls about on deck counts as at home, one who works there does not.
    /// </summary>
    public static bool IsAtHome(this Agent drifter) => drifter is { IsInWater: false, Assignment: null };

    /// <summary>Until the swimmers have climbed aboard.</summary>
    public static Town Aboard(this Town town)
    {
        town.RunUntil(() => town.Drifters.TrueForAll(IsAtHome));
        return town;
    }

    /// <summary>
    /// Without a past the descriptor is created with null, otherwise with the effect of that name
    /// from the assets.
    /// </summary>
    public static Agent Join(this Town town, string? past = null) => GameManager.AgentManager!.SpawnStartingAgent(
        AgentDescriptor.CreateInstance(past is null ? null : Assets.Get<DrifterAttributesEffect>(past)));

    /// <summary>Neither better nor worse at anything than any other.</summary>
    public static Agent Plain(this Agent drifter)
    {
        drifter.RemoveBackground(drifter.Descriptor.PastBackground);
        drifter.RemoveBackground(drifter.Descriptor.PresentBackground);
        return drifter;
    }

    /// <summary>
    /// Parts come first and colours after them, in a fixed order, so two looks are equal exactly
    /// when their strings are.
    /// </summary>
    public static string Look(this DrifterRig rig) =>
        string.Join(' ',
            DrifterLookSlots.Parts.Select(slot => $"{rig[slot]}").Concat(DrifterLookSlots.Colors.Select(slot => $"{rig[slot]}")));

    /// <summary>
    /// Inactive objects are searched too, so the log is found even while it is hidden.
    /// </summary>
    public static IReadOnlyList<NotificationData> Notices(this Town town) =>
        Scenes.FindFirst<NotificationLog>(includeInactive: true)!.Notifications;
}
