namespace WrackleGame;

/// <summary>A new recipe: a click takes the camera to a building that can make it, if the town has one.</summary>
public sealed class UnlockableRecipeNotification(SceneObject? objectOfInterest, ProductionRecipeProperties recipeProperties)
    : INotificationObjectOfInterest
{
    public ProductionRecipeProperties RecipeProperties => recipeProperties;

    [OnlyAlive] public SceneObject? SceneObjectOfInterest => objectOfInterest.OrNull();

    public ObjectType ObjectOfInterestType => ObjectType.Buildable;

    public bool CanBeShown => SceneObjectOfInterest is { ActiveSelf: true };

    public string NotificationReplaceVariables(string text) =>
        text.Replace("%RECIPE%", $"<b>{recipeProperties.LocalizedName.Text}</b>", StringComparison.OrdinalIgnoreCase);

    public void NotificationLeftClick()
    {
        if (CanBeShown) CameraController.Instance?.Lock(SceneObjectOfInterest!, zoomLevel: 0);
    }

    public bool IsMatch(INotificationObjectOfInterest? other) =>
        other is UnlockableRecipeNotification target && target.RecipeProperties == recipeProperties;
}
