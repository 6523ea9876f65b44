/*
 * Looks up a spawner, from a quest variable or from the interactable that the talk belongs to, and
 * dispatches a reveal of it. `TriggerEvent` leaves the lookup to `TryGetSpawner` and quietly does
 * nothing when that finds no place.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>The chart pans to a place and back.</summary>
public sealed class DialogueEventRevealLandmark : IDialogueEvent
{
    public enum Mode { LandmarkVariable = 0, PointOfInterestVariable = 1, ILandmarkInteractable = 2 }

    [Authored] Mode _mode;
    [Authored] bool _openMapIfInactive = true;
    [Authored] QuestVariableReference? _landmarkVariable, _pointOfInterestVariable;
    [Authored] float _reCenterWaitTime = RevealSpawnerEvent.TimeToLook;

    /// <summary>A talk that is heard again shows the place only while its quest runs.</summary>
    public bool ShouldTriggerOnDialogueRepeat => (_landmarkVariable ?? _pointOfInterestVariable) is not { IsQuestActive: false };

    public void TriggerEvent(Dialogue? dialogue)
    {
        if (TryGetSpawner(out var spawner, dialogue)) RevealSpawnerEvent.Dispatch(spawner, _reCenterWaitTime, _openMapIfInactive);
    }

    /// <summary>
    /// `_mode` alone picks the source: a variable filled in for another mode is no fallback.
    /// Without a dialogue, an interactable or its landmark the last case gives null, and so false.
    /// </summary>
    public bool TryGetSpawner([NotNullWhen(true)] out ISpawner? spawner, Dialogue? dialogue) => (spawner = _mode switch
    {
        Mode.LandmarkVariable => _landmarkVariable?.GetValue<ISpawner>(),
        Mode.PointOfInterestVariable => _pointOfInterestVariable?.GetValue<ISpawner>(),
        _ => dialogue?.Interactable is { } asker && asker.TryGetLandmark(out var landmark) ? landmark : null,
    }) is not null;
}
