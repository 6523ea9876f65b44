using System.Collections;
using System.Reflection;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Whatever a load drops shows as a difference between a save and the one made right after loading it.</summary>
public sealed class BusyTownSaveTests
{
    /// <summary>
    /// Floating things ride the waves, drifters step onto the nearest place of the deck, and the frame after a load draws lots.
    /// A wardrobe lists its common pieces several times, and a landmark forgets the switch of a kind that it has run out of.
    /// </summary>
    static readonly string[] MayDiffer = ["Position.", ".Dice[", "._lookIndices.", ".CategoryItemFilters["];

    [Fact]
    public void A_town_at_work_by_day_and_asleep_at_night_saves_what_it_was_loaded_from()
    {
        using var town = Town.Start(drifters: 6, stock: "driftwood 20, water 6, salt_fish 6", needs: true);
        town.Producer("workshop").Order("saw_planks", 3);
        town.Patch("wood_drift", (0, 50));
        town.Mark((0, 50));
        town.Tick(town.Landmark("ship_wreck", (0, -70)), "timber");
        foreach (var seconds in (float[])[5, 5, 10, 10, 20, 40, 120, 240])
        {
            town.Run(seconds);
            var places = town.Drifters.FindAll(drifter => drifter.Assignment is null).ToDictionary(
                idler => idler.Descriptor.UniqueID, idler => idler.Transform.Position);
            var save = town.Save();
            town.Load(save);

            var (before, after) = (Fields(save), Fields(town.Save()));
            Assert.Empty(
                from path in before.Keys.Union(after.Keys)
                where !MayDiffer.Any(path.Contains) && !Equals(before.GetValueOrDefault(path), after.GetValueOrDefault(path))
                select $"{path}: {before.GetValueOrDefault(path)} became {after.GetValueOrDefault(path)}");
            foreach (var drifter in town.Drifters)
                if (places.TryGetValue(drifter.Descriptor.UniqueID, out var place))
                    Assert.InRange(drifter.Transform.Position.DistanceToLeveled(place), 0, 0.8f);
        }
    }

    static Dictionary<string, object> Fields(byte[] save)
    {
        var fields = new Dictionary<string, object>();
        var seen = new HashSet<object>(ReferenceEqualityComparer.Instance);
        Collect(PersistenceLifeCycle.Deserialize(SaveFrame.Open(new MemoryStream(save)).UnpackWorld(save)), "");
        return fields;

        void Collect(object? value, string path)
        {
            if (value is null) return;
            if (value is IConvertible) fields[path] = value;
            else if (!seen.Add(value)) return;
            else if (value is IEnumerable list)
                foreach (var (index, entry) in list.Cast<object?>().Index()) Collect(entry, $"{path}[{index}]");
            else
                foreach (var field in FieldsOf(value.GetType())) Collect(field.GetValue(value), $"{path}.{field.Name}");
        }
    }

    static IEnumerable<FieldInfo> FieldsOf(Type? type) => type is null ? [] : type
        .GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
        .Concat(FieldsOf(type.BaseType));
}
