using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

// Where a boat can land at a landmark, and which boat a drifter can take from there.
public partial class Target
{
    public List<LandmarkMooringPoint> MooringPoints { get; set; } = [];

    public bool TryReturnAvailableMooringPoint(Boat boat, [NotNullWhen(true)] out MooringPointBase? mooringPoint)
    {
        mooringPoint = Resolved.MooringPoints.Find(point => point.ReturnIsAvailableForMooring(boat));
        return mooringPoint.Exists();
    }

    public MooringPointBase? ReturnReservedMooringPoint(Agent agent) =>
        Resolved.MooringPoints.Find(point => point.ReturnIsReservedByAgent(agent));

    public MooringPointBase? ReturnClosestMooringPoint(Agent agent) =>
        Resolved.MooringPoints.MinBy(point => point.MooringTarget.Position.DistanceToSquared(agent.Transform.Position));

    /// <summary>The boat that the drifter has reserved, or else the last one that nobody has.</summary>
    public bool TryReturnAvailableBoat(Agent agent, [NotNullWhen(true)] out Boat? boat)
    {
        boat = null;
        foreach (var point in Resolved.MooringPoints)
        {
            if (point.IsEmpty) continue;
            var isOwn = point.ReturnIsReservedByAgent(agent);
            if (isOwn || !point.IsReserved) boat = point.MooredBoat;
            if (isOwn) break;
        }
        return boat.Exists();
    }
}
