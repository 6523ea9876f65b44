using WrackleGame;

namespace Wrackle.Bench;

/// <summary>A very large town: ten kinds of records that refer to each other, 266,000 in all.</summary>
static class SaveBenchTown
{
    public static TownRecord Create(int each)
    {
        var town = new TownRecord { Name = "Bench" };
        for (var i = 0; i < each; i++)
        {
            town.Walls.Add(Fill(new Wall(), i));
            town.Roofs.Add(Fill(new Roof(), i));
            town.Planks.Add(Fill(new Plank(), i));
            town.Ropes.Add(Fill(new Rope(), i));
            town.Fish.Add(Fill(new Fish(), i));
            town.Lamps.Add(Fill(new Lamp(), i));
            town.Nets.Add(Fill(new Net(), i));
            town.Boats.Add(Fill(new Boat(), i));
            town.Birds.Add(Fill(new Bird(), i));
            town.Barrels.Add(Fill(new Barrel(), i));
        }
        for (var i = 0; i < each; i++)
        {
            town.Walls[i].Next = town.Roofs[(i + 7) % each];
            town.Roofs[i].Next = town.Planks[i];
            town.Planks[i].Next = town.Barrels[(i + 100) % each];
            town.Barrels[i].Next = town.Walls[i];
        }
        return town;
    }

    static T Fill<T>(T thing, int i) where T : ThingRecord
    {
        thing.PersistentIndex = i;
        thing.PropertiesIndex = i % 200;
        thing.Health = i * 0.001f;
        thing.IsReserved = i % 3 == 0;
        thing.Owner = i / 20;
        return thing;
    }
}

[Serializable]
sealed class TownRecord
{
    public string Name = "";
    public List<Wall> Walls = [];
    public List<Roof> Roofs = [];
    public List<Plank> Planks = [];
    public List<Rope> Ropes = [];
    public List<Fish> Fish = [];
    public List<Lamp> Lamps = [];
    public List<Net> Nets = [];
    public List<Boat> Boats = [];
    public List<Bird> Birds = [];
    public List<Barrel> Barrels = [];
}

[Serializable]
abstract class ThingRecord
{
    public int PersistentIndex, PropertiesIndex, Owner;
    public float Health;
    public bool IsReserved;
    public ThingRecord? Next;
}

[Serializable] sealed class Wall : ThingRecord;
[Serializable] sealed class Roof : ThingRecord;
[Serializable] sealed class Plank : ThingRecord;
[Serializable] sealed class Rope : ThingRecord;
[Serializable] sealed class Fish : ThingRecord;
[Serializable] sealed class Lamp : ThingRecord;
[Serializable] sealed class Net : ThingRecord;
[Serializable] sealed class Boat : ThingRecord;
[Serializable] sealed class Bird : ThingRecord;
[Serializable] sealed class Barrel : ThingRecord;
