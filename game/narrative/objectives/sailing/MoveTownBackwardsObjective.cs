/*
 * Adds up how far the town sails astern and completes at _minimumDistance. The start event notes
 * the position and registers Measure for the end of each frame; the stop event or Uninitialize
 * takes it off again. Each Measure compares the position with the last one noted.
 */
using System.Numerics;

namespace WrackleGame;

/// <summary>Sail astern for some way without a break.</summary>
public sealed class MoveTownBackwardsObjective : QuestObjectiveBase
{
    [Authored] float _minimumDistance = 11;

    Vector3 _previousFramePosition;
    float _distanceTraveledBackwards;
    bool _isMoving;

    public override void Initialize()
    {
        if (IsCompleted()) return;
        Listen(GameEventType.WorldMapStartedMoving, OnStartedMoving);
        Listen(GameEventType.WorldMapStoppedMoving, OnStoppedMoving);
    }

    public override void Uninitialize()
    {
        base.Uninitialize();
        // The objective may end in mid-voyage, before a stop event could take Measure off.
        FinalUpdate.UnregisterEndOfFrame(Measure);
    }

    public override string GetNonLocalizedDescription() => "Move Town Backwards";

    void OnStartedMoving(GameEvent? gameEvent)
    {
        // A repeated start event must not register Measure twice or move the noted position, which
        // would lose part of the way.
        if (_isMoving || WorldManager.MapTownheart is not { } town) return;
        (_isMoving, _previousFramePosition) = (true, town.Position);
        FinalUpdate.RegisterEndOfFrame(Measure);
    }

    void OnStoppedMoving(GameEvent? gameEvent)
    {
        if (!_isMoving) return;
        _isMoving = false;
        FinalUpdate.UnregisterEndOfFrame(Measure);
        // Takes in the stretch since the last end of frame, which would otherwise be missed.
        Measure();
    }

    void Measure()
    {
        // At a high frame rate many frames fall between two physics steps; they are no break.
        if (WorldManager.MapTownheart is not { } town || town.Position.Near(_previousFramePosition)) return;
        var displacement = town.Position - _previousFramePosition;
        _previousFramePosition = town.Position;
        // A negative dot product means the step points more than 90 degrees away from the bow. Any
        // other step clears the sum: 6 and then 5 astern reach 11, but with a step ahead between
        // them only 5 remain.
        var isAstern = Vector3.Dot(town.Transform.Forward, displacement) < 0;
        _distanceTraveledBackwards = isAstern ? _distanceTraveledBackwards + displacement.Length() : 0;
        if (_distanceTraveledBackwards >= _minimumDistance) SetCompleted(true, true);
    }
}
