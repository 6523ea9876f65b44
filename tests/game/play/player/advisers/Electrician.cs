using WrackleGame;

namespace Wrackle.Tests;

/// <summary>
/// Cables everything to the heart, over masts where it stands too far off, and keeps the stores of energy full.
/// </summary>
sealed class Electrician(ToolHands hands) : Adviser
{
    /// <summary>Between two plugs. It is short of a cable's reach, which is also measured from the building's middle.</summary>
    const float Reach = 16;
    const float RefillBelow = 0.9f, BurnFuelBelow = 0.4f;

    public void Connect()
    {
        foreach (var generator in All<OnDemandEnergyGenerator>())
        {
            var threshold = generator is EnergyItemProducer ? BurnFuelBelow : RefillBelow;
            if (generator.EnergyFillPercentage != threshold) generator.SetEnergyFillPercentage(threshold);
        }
        var grid = Heart.Get<EnergyGridConnector>()!.EnergyGrid!;
        var sockets = grid.Links.FindAll(link => link.CanConnect());
        var loose = EnergyGridManager.Grids.Where(other => other != grid).SelectMany(other => other.Links)
            .Where(link => link.CanConnect()).ToList();
        foreach (var plug in loose)
        {
            if (sockets.Where(socket => Distance(socket, plug) < Reach)
                .MinBy(socket => Distance(socket, plug)) is not { } nearest)
                continue;
            LayCable(nearest, plug);
            return;
        }
        if (loose is [var farOff, ..]) PutUpMast(sockets, farOff);
    }

    static float Distance(Component a, Component b) => Vector2.Distance(PlugOf(a), PlugOf(b));

    static Vector2 PlugOf(Component thing) =>
        (thing is EnergyGridConnector connector ? connector.ConnectionTransform : thing.Transform).Position.Vector2TopDown();

    static void LayCable(EnergyGridConnector from, EnergyGridConnector to)
    {
        var tool = Assets.Get<EnergyGridConnectCursorProperties>("lay_cable");
        tool.Start(from);
        tool.Connect(to, GameManager.CursorManager!);
        ToolHands.PutAway();
    }

    void PutUpMast(List<EnergyGridConnector> sockets, EnergyGridConnector towards)
    {
        var mast = Assets.Get<DecorationProperties>("deck_pole");
        var pontoons = Town.WalkwayPontons.ConvertAll(pontoon => pontoon.Get<DecorationSlots>()!);
        var isOneGoingUp = pontoons.SelectMany(slots => slots.Decorations)
            .Any(pole => pole.Get<EnergyGridConnector>()!.EnergyGrid is null);
        if (isOneGoingUp || !mast.IsUnlocked() || !mast.ReturnCanBePlaced(Town)) return;
        var place = pontoons.Where(
            slots => slots.HasAvailableSlots() && sockets.Exists(socket => Distance(socket, slots) < Reach))
            .MinBy(slots => Distance(slots, towards));
        if (place.Exists()) hands.TryDecorate(mast, place);
    }
}
