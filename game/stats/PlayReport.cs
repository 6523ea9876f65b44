using System.Globalization;

namespace WrackleGame;

/// <summary>Says in a few lines what is going on, for whoever plays the game from outside: tests with real keys and clicks.</summary>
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
            $"selected: {Selector.Selection?.ObjectToSelect.OrNull()?.Name}",
            "");

    static string Place(Vector2 at) => $"{Number(at.X)} {Number(at.Y)}";

    static string Number(float value) => value.ToString("0.###", CultureInfo.InvariantCulture);
}
