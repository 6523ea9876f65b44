using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>A player who has nothing but one kind of device. All he does is posted as that device's events.</summary>
abstract class OneDevice(Headless game)
{
    /// <summary>Seconds from one press to the next: time enough to see what the last one has done.</summary>
    public float Pace { get; set; } = 0.6f;

    protected Headless Game => game;

    public static OneDevice Take(DeviceKind kind, Headless game) =>
        kind == DeviceKind.Touch ? new Fingers(game) : new PadInHand(game);

    public static Selectable Find(string name) => Selectable.All.LastOrDefault(control => control.Name == name).OrNull()
        ?? throw new InvalidOperationException($"No '{name}' among {string.Join(", ", Selectable.All.Select(one => one.Name))}");

    public void Wait(float? seconds = null) => game.Run(seconds ?? Pace, Town.FrameTime);

    public void Press(string name) => Press(Find(name));

    /// <summary>Letter by letter, on the board that the game brings.</summary>
    public void Write(string keys)
    {
        var board = Scenes.FindFirst<LetterBoard>()!;
        foreach (var key in keys)
            Press(board.GetAllInChildren<Button>().Single(button =>
                key == ' ' ? button.Name == "Space" : button.GetInChildren<Label>()?.PlainText == $"{key}"));
    }

    /// <summary>Fails when the device can't get to it.</summary>
    public abstract void Press(Selectable control);

    /// <summary>Points the tool in hand at a place and confirms.</summary>
    public abstract void UseTool(Vector3 place);

    public abstract void TurnTool();

    public abstract void PutToolAway();

    public abstract void Select(Vector3 place);

    public abstract void Open(PanelID window);

    public abstract void CloseWindow();

    public abstract void TakeBuoy();

    /// <summary>Opens the chart, drives ahead and to the right, and comes back aboard.</summary>
    public abstract void Sail(float seconds);

    /// <summary>To the next sentence of a talk.</summary>
    public abstract void GoOn();

    public void TakeCard(string name, PanelID drawer = PanelID.BuildableCreation)
    {
        if (!GameManager.UIManager!.IsPanelOpen(drawer)) Open(drawer);
        var card = Scenes.FindFirst<BuildableCreation>()!.GetAllInChildren<BuildableToggle>(includeInactive: true)
            .First(toggle => toggle.Name == name);
        ShowCategory(Scenes.FindAll<BuildableCreationCategoryToggle>().Single(tab => tab.Category == card.Category));
        Press(name);
    }

    protected abstract void ShowCategory(BuildableCreationCategoryToggle tab);

    protected static Vector2 OnScreen(Vector3 place)
    {
        var point = CameraController.MainCamera!.WorldToScreen(place);
        return new(point.X, point.Y);
    }
}
