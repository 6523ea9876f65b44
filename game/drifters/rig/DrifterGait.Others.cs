namespace WrackleGame;

// Many walk the same path to the same shelf. To the rules they may stand on one spot; their figures each keep to their own.
public sealed partial class DrifterGait
{
    /// <summary>Metres between two who stand side by side.</summary>
    const float ElbowRoom = 0.75f;

    /// <summary>Metres before the end of a path in which somebody makes for a spot of his own.</summary>
    const float PathEnd = 3;

    /// <summary>Metres, for those who stand in the way.</summary>
    const float LookAhead = 1;

    const int FramesBetweenLooks = 6;

    const int Lanes = 3;

    /// <summary>From place to place of a deck, for whoever looks for one in a crowd.</summary>
    const int CrowdSteps = 12;
    const float SameLevel = 0.3f;

    static readonly PerScene<List<DrifterGait>> Figures = new(() => []);

    /// <summary>Metres to the right of a path's middle, so that those who meet pass each other; walkways are two wide.</summary>
    [Authored] RangedFloat _lanes = new(0.1f, 0.4f);

    // From where its drifter is, and where it will be at the end of the path.
    Vector3 _aside, _spot;
    PathfindingNode? _goal;
    float _lane, _passing;
    int _framesUntilLook;

    // Where it stands or is about to; none on the way.
    Vector3? _place;

    void JoinOthers()
    {
        Figures.Value.Add(this);
        // From the name, so that he keeps his lane after a load.
        _lane = float.Lerp(_lanes.Minimum, _lanes.Maximum, _agent!.Name.Sum(letter => letter) % Lanes / (Lanes - 1f));
    }

    void KeepApart(Agent agent) =>
        _aside = Numbers.MoveTowards(_aside, ReturnSide(agent), _catchUpPace * Clock.Delta);

    Vector3 ReturnSide(Agent agent)
    {
        switch (agent.CurrentActivity)
        {
            case Activity.Moving or Activity.MovingWithItem when !agent.IsInWater && Climbed.Near(Vector3.Zero):
                if (agent.Navigator.Path is not PathfinderPath { Nodes: [.., var end] } path) return _spot;
                var position = agent.Transform.Position;
                if (!end.RootPosition.IsInRange(position, PathEnd))
                {
                    (_goal, _place) = (null, null);
                    return FindWayPast(position);
                }
                if (end == _goal) return _spot;
                var last = path.Nodes is [.., var before, _] ? before.RootPosition : position;
                var stop = end.RootPosition + (last - end.RootPosition).Direction() * agent.Navigator.Radius;
                (_goal, _spot) = (end, FindSpot(end, stop));
                _place = stop + _spot;
                return _spot;
            case Activity.Idling or Activity.ItemTaking or Activity.ItemDropping or Activity.Eating or Activity.Drinking:
                // Not where the figure is: it may still be on its way there.
                _place = agent.Transform.Position + _spot;
                return _spot;
            default:
                // Work has its exact place, and so have stairs.
                (_goal, _place) = (null, _shown);
                return _spot = Vector3.Zero;
        }
    }

    /// <summary>In its lane, or just beside whoever stands there.</summary>
    Vector3 FindWayPast(Vector3 position)
    {
        var heading = Angles.FromEuler(0, _heading, 0);
        var right = Vector3.Transform(Vector3.UnitX, heading);
        if (--_framesUntilLook > 0) return _passing * right;
        (_framesUntilLook, _passing) = (FramesBetweenLooks, _lane);
        var ahead = position + Vector3.Transform(Vector3.UnitZ * LookAhead, heading);
        foreach (var other in Figures.Value)
        {
            if (other._place is not { } taken || !taken.IsInRangeXZ(ahead, LookAhead * 1.5f)) continue;
            var side = Vector3.Dot(taken - position, right);
            if (MathF.Abs(side - _passing) < ElbowRoom) _passing = side + (side > 0 ? -ElbowRoom : ElbowRoom);
        }
        return _passing * right;
    }

    /// <summary>
    /// From where he stops: a step or two along one of the ways that lead there, since those lie on the decks. In a crowd, as at
    /// the kitchen's door in the morning, it is the nearest place of the deck that nobody has taken.
    /// </summary>
    Vector3 FindSpot(PathfindingNode node, Vector3 stop)
    {
        if (node.IsGridNode || IsFree(stop)) return Vector3.Zero;
        for (var steps = 1; steps <= 2; steps++)
        {
            foreach (var neighbour in node.Neighbors)
            {
                var spot = (neighbour.RootPosition - node.RootPosition).Leveled().Direction() * ElbowRoom * steps;
                if (!neighbour.IsGridNode && IsFree(stop + spot)) return spot;
            }
        }
        HashSet<PathfindingNode> around = [node];
        for (var steps = 0; steps < CrowdSteps; steps++)
        {
            around.UnionWith(around.SelectMany(known => known.Neighbors).Where(IsOnSameDeck).ToList());
            var free = around.Where(near => IsFree(near.RootPosition)).MinBy(near => near.RootPosition.DistanceToSquared(stop));
            if (free is not null) return (free.RootPosition - stop).Leveled();
        }
        return Vector3.Zero;

        bool IsOnSameDeck(PathfindingNode near) =>
            !near.IsGridNode && MathF.Abs(near.RootPosition.Y - node.RootPosition.Y) < SameLevel;
    }

    bool IsFree(Vector3 place)
    {
        foreach (var other in Figures.Value)
            if (other != this && other._place is { } taken && taken.IsInRangeXZ(place, ElbowRoom * 0.9f)) return false;
        return true;
    }
}
