/*
 * Builds the object tree that the core benchmarks copy and run. Make creates it inert, with
 * components that point to the root, to their parents and to each other, so a copy has many
 * references within the tree to deal with. The 40 components are 2 on the root, a Wall and a Sign
 * on each of 14 parts, and a Sway on ten of them.
 */
namespace Wrackle.Bench;

/// <summary>A template like a building's: 15 objects with 40 components that refer to each other.</summary>
static class House
{
    public static SceneObject Make()
    {
        var root = SceneObject.Inert("house");
        var building = root.Add<Building>();
        building.Sign = root.Add<Sign>();
        for (var i = 0; i < 14; i++)
        {
            var part = SceneObject.Inert("part");
            // The first seven parts hang on the root and the others each on one of those: part 9
            // goes under child 2. The root's children must therefore come first.
            part.Transform.SetParent(i < 7 ? root.Transform : root.Transform.GetChild(i - 7), keepWorld: false);
            part.Transform.LocalPosition = new(i, 1, 0);
            var wall = part.Add<Wall>();
            wall.Building = building;
            wall.Neighbour = part.Transform.Parent;
            building.Walls.Add(wall);
            part.Add<Sign>().Says = new("Part_Name");
            if (i < 10) part.Add<Sway>();
        }
        return root;
    }

    public sealed class Building : Component
    {
        [Authored] public int Places = 4;
        [Authored] public List<Wall> Walls = [];
        [Authored] public Sign? Sign;
        [Authored] public string Tag = "house";
    }

    public sealed class Wall : Component
    {
        [Authored] public Building? Building;
        [Authored] public Transform? Neighbour;
        [Authored] public Vector3 Size = Vector3.One;
        [Authored] public Color Paint;
    }

    public sealed class Sign : Component
    {
        [Authored] public TermRef Says;
        [Authored] public float Height;
    }

    public sealed class Sway : Component
    {
        [Authored] public float Speed = 1;
        float _passed;

        /// <summary>
        /// One addition, so that a frame over many of these measures mainly the cost of calling
        /// them.
        /// </summary>
        protected override void OnFrame() => _passed += Speed;
    }
}
