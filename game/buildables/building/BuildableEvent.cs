namespace WrackleGame;

/// <summary>Something happened to a building, or to its entry in the build menu.</summary>
public sealed class BuildableEvent(GameEventType type, Buildable? buildable, BuildableProperties properties,
    ModuleProperties? module)
    : GameEvent(type)
{
    public Buildable? Buildable => buildable;
    public BuildableProperties BuildableProperties => properties;
    public ModuleProperties? ModuleProperties => module;

    // Each event is an object of its own, since listeners raise further ones.
    public static void Dispatch(GameEventType type, Buildable buildable, ModuleProperties? module = null) =>
        new BuildableEvent(type, buildable, buildable.Properties, module).Dispatch();

    public static void Dispatch(GameEventType type, BuildableProperties properties) =>
        new BuildableEvent(type, null, properties, null).Dispatch();
}
