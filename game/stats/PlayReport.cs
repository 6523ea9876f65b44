using System.Globalization;

namespace WrackleGame;

/// <summary>
/// Says in a few lines what is going on, for whoever plays the game from outside: tests with real keys and clicks.
/// </summary>
public static class PlayReport
{
    public static string Write() =>
        string.Join('\n',
            $"scene: {Scenes.Active.Name}",
            $"loading: {LoadingScreen.IsLoading}",
            $"started: {GameManager.Initialized}",
            $"state: {UIManager.State}",
            $"speed: {GameSpeedManager.GameSpeed}",
            $"panels: {string.Join(' ', GameManager.UIManager?.OpenPanels.Select(panel => panel.ID) ?? [])}",
            $"dialog: {!PopUpDialog.CanPopup}",
            $"input: {WrackleInputManager.ActiveInput}",
            $"pointer: {Place(WrackleInputManager.MousePosition)}",
            $"water: {Place(CursorManager.BuildingPosition.Vector2TopDown())}",
            $"camera: {Place(CameraController.Instance?.Transform.Position.Vector2TopDown() ?? default)}",
            $"heading: {Number(CameraController.Instance?.Transform.Rotation.Euler().Y ?? 0)}",
            $"zoom: {Number(CameraController.Instance is { Initialized: true } camera ? camera.CurrentZoomLevel : 0)}",
            $"position: {Place(WorldManager.TownheartWorldPosition.Vector2TopDown())}",
            $"markers: {Community.PlayerCommunity?.Markers.Count}",
            $"selected: {Selector.Selection?.ObjectToSelect.OrNull()?.Name}",
            $"town: {Community.PlayerCommunity?.Name}",
            $"built: {string.Join(' ', ReturnFinishedBuildings())}",
            $"saves: {Session.Profile?.ActiveRun?.Saves.Count}",
            $"buttons: {string.Join("; ", ReturnButtons())}",
            "");

    static IEnumerable<string> ReturnFinishedBuildings() =>
        (Community.PlayerCommunity?.Buildables ?? []).Where(building => !building.IsInConstruction())
            .Select(building => building.Properties.AssetName);

    /// <summary>Each with its place, in pixels from the window's upper left corner.</summary>
    static IEnumerable<string> ReturnButtons()
    {
        var corners = new Vector3[4];
        foreach (var control in Selectable.All)
        {
            if (!control.IsActiveAndEnabled || !control.IsInteractable()
                || control.RectTransform.FindRootCanvas() is not { Space: not CanvasSpace.World }) continue;
            control.RectTransform.GetWorldCorners(corners);
            var middle = (corners[0] + corners[2]) / 2;
            yield return $"{control.Name} {Number(MathF.Round(middle.X))} {Number(MathF.Round(Screen.Size.Y - middle.Y))}";
        }
    }

    static string Place(Vector2 at) => $"{Number(at.X)} {Number(at.Y)}";

    static string Number(float value) => value.ToString("0.###", CultureInfo.InvariantCulture);
}
