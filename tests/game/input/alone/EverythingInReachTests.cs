/*
 * Compares what a mouse can press with what a finger can press on the same tour of screens, at two
 * interface scales. Pressable walks the tour and records each control whose middle is really hit;
 * the test runs it once before touch is used and once after. During the second tour Covered also
 * looks for touch controls that lie over other sights. Both kinds of fault end in one sorted set.
 */
using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>The touch controls lie over the game and its bars move for them: nothing gets lost underneath.</summary>
public sealed class EverythingInReachTests
{
    [Theory]
    [InlineData(1f)]
    [InlineData(1.3f)]
    public void Whatever_a_mouse_can_press_a_finger_can_too(float interfaceScale)
    {
        using var town = Town.Start(needs: true);
        town.BuildOneOfEverything();
        Assert.NotNull(town.Mark((-12, -30)));
        Screen.Set(new(1280, 778));
        Settings.Instance!.GraphicsPlayerData.UIScale = interfaceScale;
        SettingsEvent.DispatchUIScaleChangedEvent(interfaceScale);

        // This must come before Fingers is created, because its constructor already taps the
        // screen.
        var byMouse = Pressable(town.Game);
        var fingers = new Fingers(town.Game);
        fingers.Tap("town");
        SortedSet<string> faults = [];
        var byFinger = Pressable(town.Game, screen => faults.UnionWith(Covered().Select(fault => $"{fault} ({screen})")));
        // It is for keys and sticks: fingers have a throttle and a rudder.
        byMouse.Remove(byMouse.Keys.Single(control => control.EndsWith("/Helm", StringComparison.Ordinal)));
        // One direction only: a control that just fingers can press is no fault.
        foreach (var (control, screen) in byMouse)
            if (!byFinger.ContainsKey(control)) faults.Add($"{control} can't be pressed ({screen})");
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    static IEnumerable<string> Covered()
    {
        var overlay = WrackleMobileControls.Instance!;
        var shown = overlay.Controls.Where(control => control.SceneObject.ActiveInHierarchy).ToList();
        // Sights half as wide as the screen or wider are left out. Each control's area is first
        // taken in by 3, so neighbours that barely touch don't count.
        return from sight in Sight.All()
            where !sight.Transform.IsChildOf(overlay.Transform) && sight.IsInView && sight.Shown.Width < Screen.Size.X / 2
            from control in shown
            where sight.Shown.Overlaps(control.RectTransform.ScreenRect.Grow(-3))
            select $"{control.Id} covers {sight.Path}";
    }

    /// <summary>What takes a press on its middle, by its path, and on which screen.</summary>
    static Dictionary<string, string> Pressable(Headless game, Action<string>? look = null)
    {
        Dictionary<string, string> found = [];
        List<PointerHit> hits = [];
        new ScreenTour(game, screen =>
        {
            look?.Invoke(screen);
            foreach (var control in Selectable.All.Where(control => control.IsInteractable()))
            {
                // A control further down a list is scrolled into view first, or the ray at its
                // middle would miss it.
                control.GetInParents<ScrollView>().OrNull()?.Reveal(control.RectTransform);
                EventSystem.Current!.RaycastAll(Fingers.MiddleOf(control), hits);
                var front = hits.Find(hit => hit.Canvas.Exists()).Object;
                if (!front.Exists() || !front.Transform.IsChildOf(control.Transform)) continue;
                // A window may cover what it likes of the bars.
                var window = control.GetInParents<PanelContainer>().Exists() ? screen.Split(',')[0] : "";
                // The first screen where a control can be pressed is kept. Controls outside
                // windows share an empty prefix, so one reachable screen is enough for them, while
                // those in a window are counted for each window.
                found.TryAdd($"{window} {ReadableScreen.PathOf(control)}", screen);
            }
        }).ThroughTheTown();
        return found;
    }
}
