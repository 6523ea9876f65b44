namespace Keel;

/// <summary>Loads and unloads scenes by name and searches the ones in play.</summary>
public static class Scenes
{
    sealed class State
    {
        public readonly Scene Kept = new("Kept") { IsLoaded = true };
        public readonly List<Scene> Loaded = [];
        public Scene? Active, Filling;
        public Func<string, Template> Find = name => Assets.Get<Template>("scenes/" + name);
    }

    static readonly PerProcess<State> Known = new(() => new());

    /// <summary>Where new root objects go: the scene being filled, else the active one.</summary>
    public static Scene Current => Known.Value.Filling ?? Active;

    public static Scene Active
    {
        get
        {
            var state = Known.Value;
            if (state.Active is { } active) return active;
            state.Active = new("Empty") { IsLoaded = true };
            state.Loaded.Add(state.Active);
            return state.Active;
        }
        set => Known.Value.Active = value;
    }

    /// <summary>The objects that outlive scene loads.</summary>
    public static Scene Kept => Known.Value.Kept;

    public static IEnumerable<Scene> Loaded => [Kept, .. Known.Value.Loaded];

    /// <summary>After a scene's last OnDestroyed, before the next one is filled.</summary>
    public static readonly PerProcess<Signal<Scene>> Unloaded = new(() => new());

    /// <summary>After the OnCreated hooks of the new active scene.</summary>
    public static readonly PerProcess<Signal<Scene>> ActiveChanged = new(() => new());

    public static Scene Load(string name, bool additive = false) => Load(name, Known.Value.Find(name), additive);

    /// <summary>Replaces the running scenes, or joins them. The template's objects are created in this call.</summary>
    public static Scene Load(string name, Template template, bool additive = false)
    {
        var state = Known.Value;
        // Read and copied before the old scene goes: a faulty file leaves the game where it was.
        ModelView.Prepare(template);
        var roots = template.CopyRoots();
        if (!additive)
            foreach (var old in state.Loaded.ToArray()) Unload(old);
        var scene = new Scene(name);
        state.Loaded.Add(scene);
        // Hooks may load further scenes, also in place of this one.
        var outer = state.Filling;
        state.Filling = scene;
        if (!additive) state.Active = scene;
        try { Lifecycle.EnterPlay(roots, scene); }
        finally { state.Filling = outer; }
        if (!state.Loaded.Contains(scene)) return scene;
        scene.IsLoaded = true;
        if (!additive) ActiveChanged.Value.Raise(scene);
        return scene;
    }

    /// <summary>
    /// Loads from the next frame on, so that a loading screen shows first. Hold it back with <see cref="SceneLoad.MayActivate"/>.
    /// </summary>
    public static SceneLoad LoadInSteps(string name, bool additive = false) => new(name, additive);

    public static void Unload(Scene scene)
    {
        var state = Known.Value;
        if (!state.Loaded.Remove(scene)) return;
        scene.IsLoaded = false;
        // What last hooks leave behind goes too. A few rounds: two that call each other back would never end.
        for (var round = 0; round < 4 && scene.Roots.Count > 0; round++)
        {
            foreach (var root in scene.Roots.ToArray()) root.Destroy();
            Lifecycle.RemoveDestroyed();
        }

        if (state.Active == scene) state.Active = null;
        if (state.Filling == scene) state.Filling = null;
        StaticSlots.ResetScene(scene);
        Unloaded.Value.Raise(scene);
    }

    [OnlyAlive]
    public static T? FindFirst<T>(bool includeInactive = false) where T : class
    {
        foreach (var scene in Loaded)
            foreach (var root in scene.Roots)
                if (root.GetInChildren<T>(includeInactive) is { } found) return found;
        return null;
    }

    public static List<T> FindAll<T>(bool includeInactive = false) where T : class
    {
        var found = new List<T>();
        foreach (var scene in Loaded)
            foreach (var root in scene.Roots) root.GetAllInChildren(found, includeInactive);
        return found;
    }
}
