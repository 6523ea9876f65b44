namespace WrackleGame;

/// <summary>The statistics file stores the numbers: none may change.</summary>
public enum AchievementId
{
    None = 0,

    Specialist_Rescued_Aquaculturist = 1,
    Specialist_Rescued_Architect = 2,
    Specialist_Rescued_Birdkeeper = 3,
    Specialist_Rescued_Botanist = 4,
    Specialist_Rescued_Chef = 5,
    Specialist_Rescued_Doctor = 6,
    Specialist_Rescued_Electrician = 7,
    Specialist_Rescued_Chemist = 8,
    Specialist_Rescued_Engineer = 9,
    Specialist_Rescued_Farmer = 10,
    Specialist_Rescued_RadioTechnician = 11,
    Specialist_Rescued_Astronaut = 12,

    Quest_CompleteTheGame = 100,
    Quest_RadioStation = 101,
    Quest_Spaceship = 102,

    Rescue_Drifter = 200,

    Statistical_ResearchComplete = 300,
    Statistical_BuildBoat = 301,
    Statistical_SeagullAmount = 302,

    Challenge_FloatingTown = 400,
    Challenge_FloatingCity = 401,
    Challenge_Seasoned = 402,
    Challenge_Boatie = 403,
    Challenge_Captain = 404,
    Challenge_AroundTheWorld = 405,
    Challenge_GullBoss = 406,
    Challenge_NoDrifterLeftBehind = 407,
    Challenge_AccidentallyVegan = 408,
    Challenge_HappyGoLucky = 409,
    Challenge_LoneWolf = 410,
    Challenge_AllGasNoBrakes = 411,
    Challenge_TheFloatingRestaurant = 412,
    Challenge_TheFinalChowdown = 413,
    Challenge_TourDeMer = 414,
    Challenge_ILoveMyJob = 415,
    Challenge_TheJackOfAllTrades = 416,
    Challenge_AYear = 417,
    Challenge_CannedFoodie = 418,
    Challenge_HydroHomies = 419,
    Challenge_BiggerIsBetter = 420,
    Challenge_LandHopper = 421,
    Challenge_Shelltered = 422,
}
