using WrackleGame;

namespace Wrackle.Bench;

/// <summary>A very large town: things of ten kinds, each standing on one thing and known to the next.</summary>
sealed class SaveBenchTown
{
    public readonly Thing<Wall>[] Walls;
    public readonly Thing<Roof>[] Roofs;
    public readonly Thing<Plank>[] Planks;
    public readonly Thing<Rope>[] Ropes;
    public readonly Thing<Fish>[] Fish;
    public readonly Thing<Lamp>[] Lamps;
    public readonly Thing<Net>[] Nets;
    public readonly Thing<Boat>[] Boats;
    public readonly Thing<Bird>[] Birds;
    public readonly Thing<Barrel>[] Barrels;

    public SaveBenchTown(int things)
    {
        var each = things / 10;
        Walls = Make<Wall>(each);
        Roofs = Make<Roof>(each);
        Planks = Make<Plank>(each);
        Ropes = Make<Rope>(each);
        Fish = Make<Fish>(each);
        Lamps = Make<Lamp>(each);
        Nets = Make<Net>(each);
        Boats = Make<Boat>(each);
        Birds = Make<Bird>(each);
        Barrels = Make<Barrel>(each);
    }

    Thing<T>[] Make<T>(int count)
    {
        var things = new Thing<T>[count];
        for (var i = 0; i < count; i++)
            things[i] = new()
            {
                Definition = i % 200,
                Health = i * 0.001f,
                IsReserved = i % 3 == 0,
                Owner = i / 20,
                Below = Walls?[i],
            };
        for (var i = 0; i < count; i++) things[i].Next = things[(i + 7) % count];
        return things;
    }

    public static void Register()
    {
        PersistenceLifeCycle.Register<Thing<Wall>>();
        PersistenceLifeCycle.Register<Thing<Roof>>();
        PersistenceLifeCycle.Register<Thing<Plank>>();
        PersistenceLifeCycle.Register<Thing<Rope>>();
        PersistenceLifeCycle.Register<Thing<Fish>>();
        PersistenceLifeCycle.Register<Thing<Lamp>>();
        PersistenceLifeCycle.Register<Thing<Net>>();
        PersistenceLifeCycle.Register<Thing<Boat>>();
        PersistenceLifeCycle.Register<Thing<Bird>>();
        PersistenceLifeCycle.Register<Thing<Barrel>>();
    }
}

sealed class Wall;
sealed class Roof;
sealed class Plank;
sealed class Rope;
sealed class Fish;
sealed class Lamp;
sealed class Net;
sealed class Boat;
sealed class Bird;
sealed class Barrel;

sealed class Thing<T> : IPersistentReference
{
    public int PersistentIndex { get; set; } = -1;
    public int Definition, Owner;
    public float Health;
    public bool IsReserved;
    public Thing<T>? Next;
    public Thing<Wall>? Below;
}

[Serializable]
sealed class ThingPersistentData<T>(Thing<T> thing) : PersistentReference<Thing<T>>(thing)
{
    public int Definition = thing.Definition, Owner = thing.Owner;
    public float Health = thing.Health;
    public bool IsReserved = thing.IsReserved;
    public Reference? Next = thing.Next;
    public PersistentReference<Thing<Wall>>.Reference? Below = thing.Below;

    public override void Restore()
    {
        Instance = new() { Definition = Definition, Owner = Owner, Health = Health, IsReserved = IsReserved };
        base.Restore();
    }

    public void RestoreReferences()
    {
        Instance!.Next = Next;
        Instance.Below = Below;
    }
}

[Serializable]
sealed class SaveBenchTownPersistentData(SaveBenchTown town)
{
    public List<ThingPersistentData<Wall>> Walls = Capture(town.Walls);
    public List<ThingPersistentData<Roof>> Roofs = Capture(town.Roofs);
    public List<ThingPersistentData<Plank>> Planks = Capture(town.Planks);
    public List<ThingPersistentData<Rope>> Ropes = Capture(town.Ropes);
    public List<ThingPersistentData<Fish>> Fish = Capture(town.Fish);
    public List<ThingPersistentData<Lamp>> Lamps = Capture(town.Lamps);
    public List<ThingPersistentData<Net>> Nets = Capture(town.Nets);
    public List<ThingPersistentData<Boat>> Boats = Capture(town.Boats);
    public List<ThingPersistentData<Bird>> Birds = Capture(town.Birds);
    public List<ThingPersistentData<Barrel>> Barrels = Capture(town.Barrels);

    static List<ThingPersistentData<T>> Capture<T>(Thing<T>[] things)
    {
        var records = new List<ThingPersistentData<T>>(things.Length);
        foreach (var thing in things) records.Add(new(thing));
        return records;
    }

    public void Restore()
    {
        Restore(Walls);
        Restore(Roofs);
        Restore(Planks);
        Restore(Ropes);
        Restore(Fish);
        Restore(Lamps);
        Restore(Nets);
        Restore(Boats);
        Restore(Birds);
        Restore(Barrels);
    }

    static void Restore<T>(List<ThingPersistentData<T>> records)
    {
        foreach (var record in records) record.Restore();
        foreach (var record in records) record.RestoreReferences();
    }
}
