/*
 * Gives the persistence tests something to save: ferries that tow each other, and the records that
 * hold them. A record copies a ferry's values when it is constructed. Loading takes two passes,
 * first Restore on the records to make the ferries, then RestoreReferences to tie them together.
 */
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>A small example of what joins a save: it moves, draws lots and knows others, who know it.</summary>
public sealed class Ferry : Component, IPersistentReference
{
    /// <summary>
    /// -1 means that no save or load is giving the ferry a number.
    /// </summary>
    public int PersistentIndex { get; set; } = -1;
    public Ferry? Towed, TowedBy;
    public float Speed = 1;

    public void Tow(Ferry ferry)
    {
        Towed = ferry;
        ferry.TowedBy = this;
    }

    /// <summary>
    /// Each frame draws from the shared dice, so a repeated run needs the same dice state as well
    /// as the same ferries. A towed ferry heads for the one that tows it, a free one along X.
    /// </summary>
    protected override void OnFrame()
    {
        Speed = Math.Clamp(Speed + Dice.Shared.Range(-0.2f, 0.2f), 0, 3);
        var pull = TowedBy.Exists() ? TowedBy.Transform.Position - Transform.Position : Vector3.UnitX;
        Transform.Position += pull.Direction() * Speed * Clock.Delta;
    }
}

[Serializable]
public sealed class FerryPersistentData(Ferry ferry) : PersistentReference<Ferry>(ferry)
{
    public Vector3 Position = ferry.Transform.Position;
    public float Speed = ferry.Speed;
    public Reference? Towed = ferry.Towed;

    public override void Restore()
    {
        Instance = new SceneObject("Ferry").Add<Ferry>();
        Instance.Transform.Position = Position;
        Instance.Speed = Speed;
        base.Restore();
    }

    /// <summary>
    /// Runs after the ferries are restored, because Instance must be set. Tow also sets TowedBy on
    /// the other ferry, which is why the record stores one direction only.
    /// </summary>
    public void RestoreReferences() => Towed?.Restore(Instance!.Tow);
}

[Serializable]
public sealed class HarbourPersistentData(IReadOnlyList<Ferry> ferries, IReadOnlyList<Ferry> moored)
{
    public List<FerryPersistentData> Ferries = [.. ferries.Select(ferry => new FerryPersistentData(ferry))];
    /// <summary>
    /// Stores positions in Ferries instead of further records. Initialisers run from top to bottom,
    /// so the ferry records are made first.
    /// </summary>
    public int[] Moored = PersistenceHelper.ReturnPersistentReferenceIndices(moored);
}
