namespace Wrackle.Tests;

/// <summary>A canvas of the window's size with an event system, and a player's hands.</summary>
sealed class UiScene : IDisposable
{
    readonly Headless _game = new();

    public UiScene(float width = 1280, float height = 720)
    {
        Screen.Set(new(width, height));
        Events = new SceneObject("Events").Add<EventSystem>();
        Events.Add<InputModule>();
        Canvas = new SceneObject("Canvas", transform: new RectTransform()).Add<Canvas>();
    }

    public EventSystem Events { get; }

    public Canvas Canvas { get; }

    public void Step(float seconds = 1 / 60f) => _game.Step(seconds);

    public T Add<T>(Rect area, Transform? parent = null, string name = "Element") where T : UiElement, new()
    {
        var made = new SceneObject(name, parent.Exists() ? parent : Canvas.Transform);
        ((RectTransform)made.Transform).Pin(Vector2.Zero, area.Min, area.Size);
        return made.Add<T>();
    }

    /// <summary>The icons and styles of the game.</summary>
    public static void LoadStyles() => Content.Load();

    /// <summary>An object as content says it.</summary>
    public T Author<T>(string text) where T : class
    {
        Content.LoadText($"Template authored{++_authored}: {text}");
        return Assets.Get<Template>($"authored{_authored}").Root.Instantiate(Canvas.Transform).GetInChildren<T>()!;
    }

    int _authored;

    /// <summary>A control with something to hit.</summary>
    public T AddControl<T>(Rect area, Transform? parent = null, string name = "Control") where T : Selectable, new()
    {
        var made = new SceneObject(name, parent.Exists() ? parent : Canvas.Transform);
        ((RectTransform)made.Transform).Pin(Vector2.Zero, area.Min, area.Size);
        made.Add<Image>();
        return made.Add<T>();
    }

    public static Vector2 MiddleOf(UiElement element)
    {
        var middle = element.Transform.ToWorld(new(element.RectTransform.Rect.Center, 0));
        return new(middle.X, middle.Y);
    }

    public void Press(Vector2 point, MouseButton button = MouseButton.Left) =>
        Devices.Post(new MouseButtonEvent(button, true, point));

    public void Release(Vector2 point, MouseButton button = MouseButton.Left) =>
        Devices.Post(new MouseButtonEvent(button, false, point));

    public void ClickAt(Vector2 point, MouseButton button = MouseButton.Left)
    {
        Press(point, button);
        Release(point, button);
        Step();
    }

    public void Click(UiElement element, MouseButton button = MouseButton.Left) => ClickAt(MiddleOf(element), button);

    public void Tap(Key key)
    {
        Devices.Post(new KeyEvent(key, true));
        Devices.Post(new KeyEvent(key, false));
        Step();
    }

    public void Type(string text)
    {
        Devices.Post(new TextTyped(text));
        Step();
    }

    public void Dispose() => _game.Dispose();
}
