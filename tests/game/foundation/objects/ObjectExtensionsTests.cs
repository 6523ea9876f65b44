/*
 * Covers the helpers that work on scene objects: searching by distance, storing a placement,
 * naming a place in the hierarchy and measuring one rectangle from another. The objects are built
 * in code inside the tests. Lamp is an empty component that only gives the searches and paths
 * something to hold.
 */
using WrackleGame;

namespace Wrackle.Tests;

public sealed class ObjectExtensionsTests : HeadlessTest
{
    sealed class Lamp : Component;

    [Fact]
    public void The_nearest_living_one_within_range_is_found()
    {
        Lamp At(float x)
        {
            var lamp = new SceneObject("lamp").Add<Lamp>();
            lamp.Transform.Position = new(x, 0, 0);
            return lamp;
        }
        // The lamps at 3 and -3 are equally far, and the earlier one in the list wins. The
        // nearest, at 1, is destroyed but stays in the list, so the search itself has to pass over
        // it.
        List<Lamp> lamps = [At(1), At(3), At(-3), At(5)];
        lamps[0].SceneObject.Destroy();
        Assert.True(lamps.TryReturnClosest(out var closest, Vector3.Zero, 10));
        Assert.Same(lamps[1], closest);
        // The limit is exclusive: the living lamps at distance 3 are not within 3.
        Assert.False(lamps.TryReturnClosest(out _, Vector3.Zero, 3));
    }

    [Fact]
    public void A_stored_placement_puts_a_root_object_where_it_stood()
    {
        var lamp = new SceneObject("lamp").Transform;
        lamp.Position = new(1, 2, 3);
        lamp.Rotation = Angles.FromEuler(0, -90, 0);
        var stored = new TransformData(lamp);
        // Angles are stored within a full turn, so -90 comes back as 270. It is the same
        // direction, as the check of Forward shows.
        Assert.Equal(270, stored.Rotation.Y, 1e-3);
        lamp.Reset();
        stored.Apply(lamp);
        Assert.True(lamp.Position.Near(new(1, 2, 3)));
        Assert.True(lamp.Forward.Near(-Vector3.UnitX));
    }

    [Fact]
    public void Objects_tell_where_they_are()
    {
        var house = new SceneObject("House").Transform;
        var room = house.GetOrInstantiateChildWithName("Room");
        // The second call has to find the child, not add another of the same name.
        Assert.Same(room, house.GetOrInstantiateChildWithName("Room"));
        var lamp = room.GetOrInstantiateChildWithName("Lamp").SceneObject.Add<Lamp>();
        Assert.Equal("House/Room/Lamp", lamp.HierarchyPathToString());
        Assert.Equal("House>Room>Lamp", Debugger.ReturnComponentPath(lamp));
        Assert.Equal("Lamp < Room < House", lamp.Transform.RetrieveHierarchyString());
    }

    [Fact]
    public void A_rectangle_is_seen_from_another_one()
    {
        static RectTransform Place(string name, Vector2 size, Vector3 position)
        {
            var place = new RectTransform { SizeDelta = size };
            _ = new SceneObject(name, transform: place);
            place.Position = position;
            return place;
        }
        var window = Place("window", new(100, 50), new(200, 100, 0));
        window.LocalScale = new(2, 2, 2);
        var label = Place("label", new(20, 10), new(210, 120, 0));
        // The window's scale of 2 halves everything: the offset (10, 20) becomes (5, 10) and the
        // size (20, 10) becomes (10, 5). The rectangle starts at its corner, (5 - 5, 10 - 2.5) =
        // (0, 7.5).
        Assert.Equal(new Rect(0, 7.5f, 10, 5), window.InverseTransformRect(label));
    }
}
