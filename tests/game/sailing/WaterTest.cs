using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>A test on the game's sea, with its settings but without a town.</summary>
public abstract class WaterTest : HeadlessTest
{
    protected WaterTest()
    {
        Content.Load();
        GameSettings.SetInstance(Assets.Get<GameSettings>("game"));
        GameSpeedManager.Reset();
        Make("open_sea");
    }

    protected static SceneObject Make(string template, Vector3 position = default) =>
        Assets.Get<Template>(template).Root.Instantiate(position, Quaternion.Identity);

    /// <summary>A cube of one metre that floats as the definition says.</summary>
    protected static PhysicsController Float(string definition, Vector3 position = default)
    {
        var thing = new SceneObject("Thing");
        thing.Transform.Position = position;
        thing.Add<BoxCollider>();
        var controller = thing.Add<PhysicsController>();
        controller.Initialize(Assets.Get<PhysicsProperties>(definition));
        return controller;
    }

    protected static float HeightAboveWater(Component thing) =>
        thing.Transform.Position.Y - Waves.HeightAt(thing.Transform.Position.X, thing.Transform.Position.Z);

    protected static int Playing(string sound) => Sounds.Playing.Count(instance => instance.Event.Name == sound);
}
