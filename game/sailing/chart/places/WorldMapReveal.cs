/*
 * Sets the steps by which a place on the chart appears: Initialize when its piece is set up,
 * InitializeReveal to make ready, then Reveal as a routine. The timeline version switches objects
 * between a before and an after state, and its mark makes the place arrive while the timeline
 * plays.
 */
using System.Collections;

namespace WrackleGame;

/// <summary>How a place appears when the story shows it on the chart.</summary>
public abstract class WorldMapReveal : Component
{
    public virtual void Initialize(WorldMapPointOfInterest poi) { }

    /// <summary>Before the view pans there. False leaves the place simply to be uncovered.</summary>
    public abstract bool InitializeReveal(WorldMapPointOfInterest poi);

    /// <summary>
    /// If InitializeReveal returned true, this has to lead to poi.Arrive(): until then the place
    /// counts as arriving, and a landmark keeps its signs hidden.
    /// </summary>
    public abstract IEnumerator Reveal(WorldMapPointOfInterest poi);
}

/// <summary>Plays a timeline, whose mark "ClearFogOfWar" uncovers the place.</summary>
public sealed class WorldMapDirectorReveal : WorldMapReveal
{
    public readonly record struct Switch(
        [field: Authored] SceneObject Target, [field: Authored] bool PreRevealActive, [field: Authored] bool PostRevealActive);

    [Authored] Timeline _director = null!;
    [Authored] Switch[] _switches = [];

    WorldMapPointOfInterest _poi = null!;
    bool _revealed;

    public override void Initialize(WorldMapPointOfInterest poi)
    {
        _poi = poi;
        _director.MarkReached.Add(OnMarkReached);
        SetRevealed(poi.Spawner.ScoutingState == ScoutingState.Scouted);
    }

    protected override void OnEnabled() => SetRevealed(_revealed);

    public override bool InitializeReveal(WorldMapPointOfInterest poi)
    {
        SetRevealed(false);
        return true;
    }

    public override IEnumerator Reveal(WorldMapPointOfInterest poi)
    {
        _director.Play();
        while (_director.Time < _director.Duration) yield return null;
        // Sets only the flag; the switches follow when OnEnabled next applies it.
        _revealed = true;
    }

    public void SetRevealed(bool revealed)
    {
        _revealed = revealed;
        foreach (var (target, before, after) in _switches) target.SetActive(revealed ? after : before);
    }

    void OnMarkReached(string mark)
    {
        // The mark's text has to equal the method's name, so renaming the method means renaming
        // the mark in the timelines.
        if (mark == nameof(ISpawner.ClearFogOfWar)) _poi.Arrive();
    }
}
