/*
 * Keeps the lists of boats and mooring points and answers questions about them. Changes to the
 * lists raise BoatsUpdatedEvent or MooringPointsUpdatedEvent, while a change within a boat or
 * point is announced through the Update methods or BoatFinished. Whether something is finished is
 * read from its Buildable at the time of asking.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>The boats of a community and the places where they lie.</summary>
public sealed partial class Community
{
    readonly List<Boat> _boats = [];
    readonly List<Boat> _finishedBoats = [];
    readonly List<MooringPoint> _mooringPoints = [];

    public void AddBoat(Boat boat)
    {
        // Adding a boat again does nothing and raises no event.
        if (!_boats.AddUnique(boat)) return;
        // Set before the event, so that listeners already find the boat's community.
        boat.Buildable.Community = this;
        BoatsUpdatedEvent.Raise();
    }

    public void RemoveBoat(Boat boat)
    {
        if (_boats.Remove(boat)) BoatsUpdatedEvent.Raise();
    }

    public void UpdateBoats() => BoatsUpdatedEvent.Raise();

    /// <summary>
    /// Nothing needs storing, as queries read the build phase afresh; listeners are just told to
    /// ask again.
    /// </summary>
    public void BoatFinished() => BoatsUpdatedEvent.Raise();

    public bool HasBoat() => _boats.Count > 0;

    /// <summary>The list of finished boats is filled anew by each call: don't keep it.</summary>
    public List<Boat> ReturnAllBoats(bool returnOnlyFinished)
    {
        // This is the community's own list: changing it would bypass the event, and it may change
        // while a caller holds it.
        if (!returnOnlyFinished) return _boats;
        _finishedBoats.Clear();
        _finishedBoats.AddRangeWhere(_boats, boat => IsFinished(boat.Buildable));
        return _finishedBoats;
    }

    /// <summary>
    /// Counts boats still being built, unlike ReturnBoatCount.
    /// </summary>
    public bool ReturnHasBoatOfType(BoatType boatType) => _boats.Exists(boat => boat.Type == boatType);

    public int ReturnBoatCount(BoatType boatType) => _boats.Count(boat => boat.Type == boatType && IsFinished(boat.Buildable));

    /// <summary>
    /// HasFlag wants all the given flags on the same boat, and a value of zero matches any finished
    /// boat.
    /// </summary>
    public bool ReturnHasBoatWithAssignmentType(AssignmentType assignmentType) =>
        _boats.Exists(boat => IsFinished(boat.Buildable) && boat.ResourceProvider.AssignmentType.HasFlag(assignmentType));

    public void AddMooringPoint(MooringPoint point)
    {
        if (_mooringPoints.AddUnique(point)) MooringPointsUpdatedEvent.Raise();
    }

    public void RemoveMooringPoint(MooringPoint point)
    {
        if (_mooringPoints.Remove(point)) MooringPointsUpdatedEvent.Raise();
    }

    public void UpdateMooringPoints() => MooringPointsUpdatedEvent.Raise();

    /// <summary>
    /// Unfinished boats claim a place too, but unfinished points offer none: 2 boats, one still
    /// being built, and 3 points, one unfinished, give 2 &lt; 2, so none is free.
    /// </summary>
    public bool IsThereAMooringPointFree() => _boats.Count < _mooringPoints.Count(point => IsFinished(point.Buildable));

    /// <summary>
    /// Filtering makes a new list; otherwise the caller gets the community's own.
    /// </summary>
    public List<MooringPoint> ReturnAllMooringPoints(bool onlyAvailable) =>
        onlyAvailable ? _mooringPoints.FindAll(point => point.IsAvailableForMooring) : _mooringPoints;

    public int ReturnEnabledMooringPointCount() => _mooringPoints.Count(point => point.IsEnabled());

    /// <summary>
    /// BoatType.None finds nothing, whatever lies at the points. Otherwise the nearest point with
    /// an available boat of the type is taken.
    /// </summary>
    public bool TryReturnClosestMooringpointWithAvailableBoat(
        Vector3 position, BoatType boatType, [NotNullWhen(true)] out MooringPoint? mooringPoint)
    {
        mooringPoint = null;
        if (boatType == BoatType.None) return false;
        var candidates = _mooringPoints.Where(point => point.ReturnHasAvailableBoat(boatType));
        mooringPoint = ReturnNearest(position, candidates, point => point.Transform.Position);
        return mooringPoint.Exists();
    }

    /// <summary>
    /// Measures to the MooringTarget, not to the point's own transform as the search for an
    /// available boat does.
    /// </summary>
    public MooringPoint? ReturnClosestAvailableMooringPoint(Vector3 position) =>
        ReturnNearest(position, ReturnAllMooringPoints(onlyAvailable: true), point => point.MooringTarget.Transform.Position);
}
