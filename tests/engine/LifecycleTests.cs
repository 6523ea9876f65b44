namespace Wrackle.Tests;

public sealed class LifecycleTests : IDisposable
{
    readonly Headless _game = new();

    public void Dispose() => _game.Dispose();

    static Recorder Make(string label, Transform? parent = null, bool sleeps = false, bool active = true)
    {
        var root = SceneObject.Inert(label);
        root.SetActive(active);
        var recorder = root.Add<Recorder>();
        recorder.Label = label;
        recorder.SleepsAtCreation = sleeps;
        return recorder.Instantiate(parent);
    }

    [Fact]
    public void A_copy_is_created_inside_the_call_and_starts_after_it()
    {
        Make("a");
        Assert.Equal("a.created a.enabled", Recorder.Take());
        _game.Step();
        Assert.Equal("a.started a.frame a.late", Recorder.Take());
    }

    [Fact]
    public void A_component_that_sleeps_at_creation_wakes_when_it_is_enabled_and_then_starts()
    {
        var sleeper = Make("s", sleeps: true);
        _game.Step();
        Assert.Equal("s.created", Recorder.Take());
        sleeper.Enabled = true;
        Assert.Equal("s.enabled", Recorder.Take());
        _game.Step();
        Assert.Equal("s.started s.frame s.late", Recorder.Take());
        sleeper.Enabled = false;
        _game.Step();
        sleeper.Enabled = true;
        _game.Step();
        Assert.Equal("s.disabled s.enabled s.frame s.late", Recorder.Take());
    }

    [Fact]
    public void Activity_passes_down_the_tree_inside_the_call()
    {
        var parent = new SceneObject("parent");
        var child = Make("c", parent.Transform, active: false);
        Assert.Equal("", Recorder.Take());
        parent.SetActive(false);
        child.SceneObject.SetActive(true);
        Assert.Equal("", Recorder.Take());
        parent.SetActive(true);
        Assert.Equal("c.created c.enabled", Recorder.Take());
        parent.SetActive(false);
        Assert.Equal("c.disabled", Recorder.Take());
        Assert.True(child.SceneObject.ActiveSelf);
        Assert.False(child.IsActiveAndEnabled);
    }

    [Fact]
    public void In_a_loading_scene_all_are_created_in_order_before_any_starts()
    {
        var first = SceneObject.Inert("first");
        first.Add<Recorder>().Label = "late";
        var second = SceneObject.Inert("second");
        second.Add<EarlyRecorder>().Label = "early";
        Scenes.Load("Both", new Template("Both", first, second));
        Assert.Equal("early.created early.enabled late.created late.enabled", Recorder.Take());
        _game.Step();
        Assert.Equal("early.started late.started early.frame late.frame early.late late.late", Recorder.Take());
    }

    [Order(-10)]
    sealed class Curtain : Component
    {
        [Authored] public SceneObject Hidden = null!;
        protected override void OnCreated() => Hidden.SetActive(false);
    }

    [Fact]
    public void What_is_hidden_while_its_scene_loads_is_created_when_it_is_shown()
    {
        var panel = SceneObject.Inert("panel");
        panel.Add<Recorder>();
        var curtain = SceneObject.Inert("curtain");
        curtain.Add<Curtain>().Hidden = panel;
        var scene = Scenes.Load("Stage", new Template("Stage", curtain, panel));
        _game.Step();
        Assert.Equal("", Recorder.Take());
        scene.Roots[1].SetActive(true);
        Assert.Equal("created enabled", Recorder.Take());
    }

    sealed class Holder : Component
    {
        [Authored] public Recorder? Inside;
        [Authored] public List<Recorder> Listed = [];
        [Authored] public Transform? Place;
        public int RunTimeCount;
    }

    [Fact]
    public void A_copy_refers_to_its_own_parts_and_shares_the_outside()
    {
        var outside = Make("outside");
        var root = SceneObject.Inert("root");
        var inside = SceneObject.Inert("child");
        inside.Transform.SetParent(root.Transform, keepWorld: false);
        var holder = root.Add<Holder>();
        holder.Inside = inside.Add<Recorder>();
        holder.Listed = [holder.Inside!, outside];
        holder.Place = inside.Transform;
        holder.RunTimeCount = 7;

        var copy = holder.Instantiate();

        Assert.Same(copy.GetInChildren<Recorder>(), copy.Inside);
        Assert.Equal([copy.Inside!, outside], copy.Listed);
        Assert.Same(copy.Transform.GetChild(0), copy.Place);
        Assert.Equal(0, copy.RunTimeCount);
        Assert.Same(holder.Inside, inside.Get<Recorder>());
        Assert.DoesNotContain("child", Recorder.Take());
    }

    interface ITarget : IAlive;

    sealed class Target : Component, ITarget;

    [Fact]
    public void A_destroyed_object_is_absent_at_once_but_readable_until_and_after_its_removal()
    {
        var root = new SceneObject("root");
        var child = new SceneObject("child", root.Transform);
        ITarget target = child.Add<Target>();
        var recorder = child.Add<Recorder>();
        List<ITarget> list = [target];
        _game.Step();
        Recorder.Take();

        root.Destroy();

        Assert.False(target.Exists() || list[0].Exists() || child.Exists() || child.Transform.Exists());
        Assert.Null(root.GetInChildren<Target>());
        Assert.Equal("", Recorder.Take());
        _game.Step();
        Assert.Equal("disabled destroyed", Recorder.Take());
        Assert.Equal("child", recorder.Name);
        _game.Step();
        Assert.Equal("", Recorder.Take());
    }

    sealed class Failing : Component
    {
        protected override void OnFrame() => throw new InvalidOperationException("broken plank");
    }

    [Fact]
    public void An_exception_in_one_hook_leaves_the_rest_of_the_frame_untouched()
    {
        var errors = new List<LogEntry>();
        Log.Written.Value.Add(errors.Add);
        Make("a");
        var failing = new SceneObject("failing").Add<Failing>();
        Make("b");
        Recorder.Take();
        _game.Step();
        Assert.Equal("a.started b.started a.frame b.frame a.late b.late", Recorder.Take());
        Assert.Same(failing, Assert.Single(errors).Context);
    }

    static readonly PerScene<List<string>> Names = new(() => []);

    sealed class Farewell : Component
    {
        public int SeenAtTheEnd;
        protected override void OnDestroyed() => SeenAtTheEnd = Names.Value.Count;
    }

    [Fact]
    public void A_scenes_slots_are_emptied_after_its_last_hook()
    {
        var farewell = new SceneObject("farewell").Add<Farewell>();
        Names.Value.Add("plank");
        var kept = new SceneObject("kept");
        kept.KeepAcrossScenes();
        Scenes.Load("Next", new Template("Next"));
        Assert.Equal(1, farewell.SeenAtTheEnd);
        Assert.Empty(Names.Value);
        Assert.True(kept.Exists());
    }

    [Fact]
    public void A_component_first_enabled_during_a_stage_starts_before_it_takes_part()
    {
        var waker = new SceneObject("waker").Add<Waker>();
        var sleeper = Make("s");
        sleeper.Enabled = false;
        _game.Step();
        Recorder.Take();
        waker.Sleeper = sleeper;
        _game.Step();
        _game.Step();
        Assert.Equal("s.enabled s.started s.late s.frame s.late", Recorder.Take());
    }

    [Order(-10)]
    sealed class Waker : Component
    {
        public Component? Sleeper;
        protected override void OnFrame() { if (Sleeper.Exists()) Sleeper.Enabled = true; }
    }

    sealed class Hook : Component
    {
        public Action? Disabled, Destroyed;
        protected override void OnDisabled() => Disabled?.Invoke();
        protected override void OnDestroyed() => Destroyed?.Invoke();
    }

    [Fact]
    public void Who_is_hidden_may_save_a_sibling_or_show_itself_again()
    {
        var crate = new SceneObject("crate");
        var first = new SceneObject("first", crate.Transform).Add<Hook>();
        var saved = Make("saved", crate.Transform);
        first.Disabled = () => saved.Transform.SetParent(null);
        Recorder.Take();
        crate.SetActive(false);
        Assert.True(saved.IsActiveAndEnabled);
        Assert.Equal("", Recorder.Take());

        var stubborn = new SceneObject("stubborn").Add<Hook>();
        var beside = stubborn.Add<Recorder>();
        stubborn.Disabled = () => stubborn.SceneObject.SetActive(true);
        Recorder.Take();
        stubborn.SceneObject.SetActive(false);
        _game.Step();
        Assert.True(beside.IsActiveAndEnabled);
        Assert.Contains("frame", Recorder.Take());
    }

    [Fact]
    public void What_joins_or_leaves_a_destroyed_object_is_removed_like_the_rest()
    {
        var shed = new SceneObject("shed");
        var taken = Make("taken", shed.Transform);
        shed.Destroy();
        var joined = Make("joined", shed.Transform);
        var added = shed.Add<Recorder>();
        var quay = new SceneObject("quay");
        taken.Transform.SetParent(quay.Transform);
        Recorder.Take();
        Assert.False(added.Exists());
        _game.Step();
        Assert.False(joined.Exists() || taken.Exists());
        Assert.Equal(0, quay.Transform.ChildCount);
        var heard = Recorder.Take();
        Assert.Contains("taken.disabled taken.destroyed", heard);
        Assert.Contains("joined.disabled joined.destroyed", heard);
    }

    [Fact]
    public void What_last_hooks_make_goes_with_their_scene()
    {
        Recorder? splash = null;
        new SceneObject("barrel").Add<Hook>().Destroyed = () => splash = Make("splash");
        Scenes.Load("Next", new Template("Next"));
        Assert.False(splash.Exists());
        Recorder.Take();
        _game.Step();
        Assert.Equal("", Recorder.Take());
    }

    [Fact]
    public void A_reader_of_the_log_that_fails_is_not_called_about_it()
    {
        var heard = 0;
        Log.Written.Value.Add(_ => throw new InvalidOperationException("ink ran out"));
        Log.Written.Value.Add(_ => heard++);
        Log.Error("leak");
        Assert.Equal(1, heard);
    }

    sealed class Opener : Component
    {
        [Authored] public bool InPlaceOfThis;

        protected override void OnCreated()
        {
            Scenes.Load("Inner", new Template("Inner", SceneObject.Inert("inside")), additive: !InPlaceOfThis);
            _ = new SceneObject("after");
        }
    }

    [Theory]
    [InlineData(false, "Outer", "Opener after")]
    [InlineData(true, "Inner", "inside after")]
    public void A_scene_that_loads_another_while_it_is_filled_keeps_its_own_objects_or_gives_way(bool inPlace,
        string active, string objects)
    {
        var opener = SceneObject.Inert("Opener");
        opener.Add<Opener>().InPlaceOfThis = inPlace;
        var changes = new List<Scene>();
        Scenes.ActiveChanged.Value.Add(changes.Add);
        var outer = Scenes.Load("Outer", new Template("Outer", opener));
        Assert.Equal(!inPlace, outer.IsLoaded);
        Assert.Equal(active, Scenes.Active.Name);
        Assert.Equal(objects, string.Join(' ', Scenes.Active.Roots));
        Assert.Same(Scenes.Active, Assert.Single(changes));
    }

    [Fact]
    public void A_parent_that_wakes_finds_its_active_children()
    {
        var template = SceneObject.Inert("parent");
        template.Add<Counter>();
        foreach (var active in (bool[])[true, false])
        {
            var child = SceneObject.Inert("child");
            child.Transform.SetParent(template.Transform);
            child.Add<Counter>();
            child.SetActive(active);
        }
        Assert.Equal(2, template.Instantiate().Get<Counter>()!.Found);
    }

    sealed class Counter : Component
    {
        public int Found;

        protected override void OnCreated() => Found = GetAllInChildren<Counter>().Count;
    }
}
