/*
 * Lets tests play a running town through one device: Start builds the town and returns the player,
 * and the static members read what the game shows. Start has to come first, since _town is null
 * until then and Dispose uses it.
 */
using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>A town that is played with one device, and what the player sees of it.</summary>
public abstract class OneDeviceInTown : IDisposable
{
    protected Town _town = null!;

    protected static CursorProperties? Tool => GameManager.CursorManager!.Properties;

    public void Dispose() => _town.Dispose();

    private protected OneDevice Start(DeviceKind kind, string stock = "", bool researched = true, string? content = null)
    {
        _town = Town.Start(drifters: 2, stock: stock, researched: researched, content: content);
        Screen.Set(new(1280, 800));
        _town.Run(1);
        return OneDevice.Take(kind, _town.Game);
    }

    protected static string[] Hints =>
        [.. Scenes.FindAll<CtlmapActionInfoBarAction>().Select(hint => hint.GetInChildren<Label>()!.Text)];

    protected static void AssertBackAtSea()
    {
        Assert.Equal((UIState.Normal, null), (UIManager.State, Tool));
        // An open Achievement panel is tolerated; any other fails.
        Assert.Empty(GameManager.UIManager!.OpenPanels.Select(open => open.ID).Except([PanelID.Achievement]));
    }
}
