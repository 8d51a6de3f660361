// Made from resources/Proto by its compile.js: change the schemas and run it again.

export const schema = {
  Common_I: 'i?int32=1',
  Common_L: 'i?int64=1',
  Common_S: 'i!string=1',
  Common_Boolean: 'i!bool=1',
  Common_IS: 'is*int32=1',
  Common_LS: 'is*int64=1',
  Common_Booleans: 'i*bool=1',
  Common_SS: 'is*string=1',
  Common_F: 'f!float=1',
  S2C_Common_Message: 'mess!string=1 stage!string=2 errorcode?int32=3 time?int32=4',
  S2C_Common_Change: 'change!int64=1 final!int64=2',
  S2C_Common_ExpBar: 'exp1?int32=1 exp2?int32=2 level!int32=3',
  S2C_Common_UserInfo:
    'id!int64=1 name!string=2 icon!string=3 facebookID!string=4 chips!int64=5 level!int32=6 friendsCount?int32=7 exp1?int32=8 exp2?int32=9 country?string=10 handsNum?int32=11 ginNum?int32=12 knockNum?int32=13 undercutNum?int32=14 maxWin?int64=15 handsWin?int32=16 giftReceived?int32=17 collectionCompleted?int32=18 diamonds!int64=19 privateexp?int32=20 lastlevel?int32=21 autosortexp?int32=22 createDate?int32=23 namechange?int32=24 onlinetime?int32=25 bonusforot?int32=26 vip?int32=27 vip1?int32=28 vip2?int32=29 noadds?bool=30 showcardsexp?int32=31 moneybox?int32=32',
  S2C_Base_UserInfo:
    'id!int64=1 name!string=2 icon!string=3 newicon?string=4 facebookID!string=5 chips?int64=6 diamonds?int64=7 vip?int32=8',
  S2C_Fri_UserInfo:
    'id!int64=1 name!string=2 icon!string=3 facebookID!string=4 chipsWin!int64=5 handsWin!int32=6 relation!int32=7 chips!int64=8 level?int32=9 sendchip?bool=10',
  S2C_Common_LevelBonus: 'level!int32=1 bonus!int64=2',
  S2C_Task_Completed: 'order!int32=1 type!int32=2',
  Sfstranslate:
    'tbl*Sfstranslate.Sfstable=1 isbool*bool=2 isint*int32=3 isstr*string=4 isobj*string=5 isdouble*double=6',
  'Sfstranslate.Sfstable': 'key!string=1 style!int32=2 index?int32=3',
  C2STrack: 'track*C2STrack.Track=1',
  'C2STrack.Track': 'trackid!int32=1',
  S2C_Rummy_Join:
    'bankerId?int32=1 nextId?int32=2 commonCard*int32=3 upcardCard?int32=4 players*S2C_Rummy_Join.Player=5 roundId?int32=6 leftover?int32=7 isStart!bool=8 remainTime?int64=9 collid?int32=10 cards*int32=13 isFirst?bool=14 status?int32=15 isready*bool=16',
  'S2C_Rummy_Join.Player': 'playerId!int32=1 score?int32=2 status?int32=3 overtime?int32=4',
  S2C_Rummy_Next: 'next_id!int32=1 wait_time!int32=2 roundId!int32=3 firstTime?int32=4',
  S2C_Rummy_Start:
    'bankerId!int32=1 cards*int32=2 commonCard!int32=3 playersId*int32=5 roundId!int32=6 leftover!int32=7 collid?int32=8 moneyboxadd?int32=9 moneyboxtotal?int32=10',
  S2C_Rummy_Drop: 'playerId!int32=1 roundId!int32=2 num?int64=3',
  S2C_Rummy_Draw:
    'playerId!int32=1 style!bool=2 card?int32=3 roundId!int32=4 leftover?int32=5 topdiscard?int32=6 overtime?bool=7',
  C2S_Rummy_Discard: 'card!int32=1 needs*int32=2 groups?C2S_Rummy_Declare=3',
  S2C_Rummy_Discard: 'playerId!int32=1 card!int32=2 roundId!int32=3 overtime?bool=4',
  Group: 'style!int32=1 cards*int32=2',
  C2S_Rummy_Towin: 'card!int32=1 group*Group=2 result!bool=3',
  C2S_Rummy_Declare: 'group*Group=1 result?bool=2',
  S2C_Rummy_Declare: 'playerId!int32=1 result?bool=2 roundId!int32=3 num?int64=4',
  S2C_Rummy_ShowIntegral:
    'results*S2C_Rummy_ShowIntegral.GinResult=1 roundId!int32=2 knockId!int32=3 time?int32=4',
  'S2C_Rummy_ShowIntegral.GinLayoff': 'playerId!int32=1 groupIdx!int32=2 cards*int32=3',
  'S2C_Rummy_ShowIntegral.GinResult':
    'playerId!int32=1 num!int32=2 group*Group=3 userId!int64=4 finalscore?int32=5 undercut?int32=7 gin?int32=8 layoffs*S2C_Rummy_ShowIntegral.GinLayoff=10',
  S2C_Rummy_End: 'exp!int32=1 expbar!S2C_Common_ExpBar=2 roundId!int32=3',
  S2C_Gin_Result:
    'order!int32=1 win?int64=2 roundId!int32=3 collid?int32=4 collnum?int32=5 time?int32=6 motherDayGift?int32=7 halloweenCandy?int32=8 newYearScore?int32=9 newYearWinNum?int32=10 diggingAddSpade?int32=11 valentineAddFlower?int32=12 joyParkCoinCount?int32=13 hotAirMileageCount?int32=14 hotAirDropRate?int32=15 feedPetElementMap*int32=16 snakeChessDiggingcount?int32=17',
  S2C_Gin_TourResult:
    'heart!int32=1 score!int64=2 totalscore!int64=3 pool!int64=4 collid?int32=5 collnum?int32=6 mywins?int32=7 gamescore!int64=8 gametotal!int64=9',
  S2C_Gin_Passpot: 'passadd!int32=1 passfinal!int32=2',
  S2C_Next: 'next_id!int32=1 wait_time!int32=2',
  UserCards: 'id!int32=1 cards*int32=2 degree?int32=3 num?int32=4',
  C2S_Msg: 'id*int64=1 msg!string=2',
  S2C_Msg: 'id!int64=1 msg!string=2 name!string=3',
  C2S_Gift: 'accpet_id*int64=1 gift_id!int32=2',
  S2C_Gift: 'accept_id*int64=1 gift_id!int32=2 send_id!int64=3',
  S2C_Tip: 'id!int64=1 chip!int32=2',
  S2C_NativeAd: 'amount!int32=1 chipload?string=2',
  C2S_TestC: 'card*int32=1',
  C2S_Login:
    'isaccount!bool=1 type!string=2 deviceid!string=3 appid?int64=4 displayname?string=5 email?string=6 platform!int32=7 version!string=8 release!int32=9 source?string=10 lan?string=11 timezone?string=12 registerInfo?string=13 device?string=14 ids*int32=15',
  S2C_Login: 'isbind!bool=1 isnew?bool=2 currentserver?string=3',
  S2C_ReconnectStatus: 'inRoom!bool=1',
  C2S_DeleteUserApple: 'userId!int32=1 deviceId!string=2 appId!int64=3',
  S2C_DeleteUserApple: 'returnCode!int32=1',
  S2C_SystemMessage:
    'title?string=1 content?string=2 continueplay?bool=3 messageframetype?int32=4 styletype?int32=5 oklink?string=6',
  S2C_Signin:
    'continues_day?int32=1 signinremain?int32=2 chips?S2C_Common_Change=3 payedspin?S2C_SpinValue=4',
  S2C_SpinValue: 'coins!int32=1 times!Common_IS=2 spincoins*int32=3 spintimes*Common_IS=4',
  S2C_AdvChips: 'add_chips!int32=1 final_chips!int64=2',
  C2S_WatchAdvReward: 'advId!int32=1 suitId?int32=2',
  S2C_WatchAdvReward: 'advId!int32=1',
  S2C_Summary: 'sumr*S2C_Summary.Sumr=1',
  'S2C_Summary.Sumr': 'name!string=1 hands!int32=2 handsWin!int32=3 score!int64=4',
  S2C_Rounds: 'roundr*S2C_Rounds.Roundr=1',
  'S2C_Rounds.Roundr': 'round!int32=1 icon!int32=2 name!string=3 score!int64=4',
  S2C_7_Friends: 'onlinefriend*S2C_7_Friends.S2C_7_Friend=1 offlinefriend*S2C_7_Friends.S2C_7_Friend=2',
  'S2C_7_Friends.S2C_7_Friend': 'userinfo!S2C_Fri_UserInfo=1 roomName?string=2',
  S2C_Coll_Friends: 'friends*S2C_Fri_UserInfo=1',
  Add_Friend: 'type!int32=1 num!int64=2 userInfo?S2C_Common_UserInfo=3',
  S2C_CSL: 'lastId!int32=1 chat*S2C_CSL.S2C_CustomerSerChat=2',
  'S2C_CSL.S2C_CustomerSerChat': 'time!int32=1 isreply!bool=2 content!string=3 id!int32=4',
  C2S_SendChat: 'message!string=1 messageId!int32=2',
  S2C_SendChat: 'lastId!int32=1 messageId!int32=2',
  S2C_Notificaitons: 'notifications*S2C_Notificaitons.S2C_Notificaiton=1 chipsget!int32=2',
  'S2C_Notificaitons.S2C_Notificaiton':
    'id!int64=1 type!int32=2 title!string=3 message!string=4 amount?int32=5 senddate!int32=6 expdate!int32=7 isread!bool=8 facebookid!string=9 amountL?int64=10',
  S2C_Notification_Result:
    'is*int64=1 chips?S2C_Common_Change=2 diamond?S2C_Common_Change=3 coll*S2C_Common_Change=4 chipsget!int32=5',
  S2C_MP:
    'games!int32=1 won!int32=2 bwin!int64=3 winstreak!int32=4 besthand*int32=5 hwin!int64=6 levelbonus?S2C_Common_LevelBonus=7 createDate!int32=8',
  S2C_Invite_Code:
    'num!int32=1 code!string=2 bonuses*int32=3 accpeted!int32=4 isCode!bool=5 hasInvited!bool=6 bounsNum*int32=7 codeDays?int32=8 codeBonus!int32=9 invitedNum?int32=10',
  S2C_Invited_Bonus: 'change!S2C_Common_Change=1 name!string=2',
  S2C_Invite_Bonus: 'change!S2C_Common_Change=1 type!int32=2 name?string=3 continue?bool=4 accpeted?int32=5',
  C2S_Buy_Status: 'payload?string=1 status!string=2 orderid?string=3 productid!string=4',
  C2S_Android_Buy: 'purchase_data!string=1 data_signature!string=2 cn!string=3',
  C2S_IOS_Buy: 'purchase_data!string=1 istest!bool=2 cn!string=3',
  C2S_Facebook_Buy: 'facebookAppId!string=1 orderId!string=2 cn!string=3',
  C2S_Facebook_Small_Buy: 'purchase_data!string=1 cn!string=2',
  C2S_Amazon_Buy: 'purchase_data!string=1 cn!string=2 isRVS!bool=3',
  C2S_Win10_Buy: 'productId!string=1 orderId!string=2 cn!string=3',
  C2S_CatappultPay: 'purchase_data!string=1 cn!string=2',
  S2C_PromoteBuy: 'id!int32=1 goodid!int32=2 privatetime?int32=3 autosorttime?int32=4',
  S2C_Add_Diamonds: 'addDiamonds!int64=1 diamonds!int64=2 buy!int64=3',
  S2C_PromoteList: 'promotes*S2C_PromoteInfo=1',
  S2C_PromoteInfo:
    'id?int32=1 name?string=2 time?int32=3 uiConfig?string=4 ruleConfig?string=5 isWindow?bool=6 icon?string=7 weight?int32=8 goods*S2C_PromoteGoods=9',
  S2C_PromoteGoods: 'id?int32=1 product_id?string=2 totalCount?int32=4 buyCount?int32=5',
  C2S_Subs_Buy: 'order*C2S_Android_Buy=1',
  SubsMsg: 'subs*SubsMsg.Subs=1',
  'SubsMsg.Subs': 'userId!int64=1 orderId!string=2 isAuto!bool=3 renewTime!int32=4',
  S2C_Subs_Profile:
    'type!int32=1 isAccept?bool=2 chips?int32=3 nextTime?int32=4 renewTime?int32=5 allAccept?int64=6 orderId?string=7 nextType?int32=8 nextStart?int32=9 isAuto?bool=10',
  C2S_Chips_Freeze: 'change*Chips_Change=1',
  Chips_Change: 'userId!int64=1 chips!int64=2 finalChips!int64=3 type!int32=4',
  S2C_Zone_Message:
    'ginofflineai?string=1 exhangelist?S2C_Diamond_Exchanges=2 promotelist?S2C_PromoteList=3 notificationlist?S2C_Notificaitons=4 collectiongrouplist?S2C_Collection_Groups=5 iconlist?S2C_Icons=6 cardbacklist?S2C_Cardbacks=7 sceneslist?S2C_Scenes=8 gineffectlist?S2C_GinEffects=9 onlinebonus?S2C_OnlineBonus=10 advnum?int32=11 broken?int32=12 halloween?Common_IS=13 gintour?S2C_Gin_Tour=14 vipconfig?S2C_VIPS=15 thankgiving?Common_IS=16 collectionsrate?S2C_CollectionRates=17 limitTimeScene?S2C_Limit_Time_Scne=23 halloweenCard?Common_IS=24 christmasCard?Common_IS=25',
  S2C_Limit_Time_Scne: 'limitTimeScene*S2C_Limit_Time_Scne.Limit_Time_Scene=1',
  'S2C_Limit_Time_Scne.Limit_Time_Scene': 'id!int32=1 endTime!int32=2',
  S2C_Diamond_Exchanges: 'list*S2C_Diamond_Exchanges.S2C_Diamond_Exchange=1',
  'S2C_Diamond_Exchanges.S2C_Diamond_Exchange': 'id!int32=1 amount!int32=2 time!int32=3 type!int32=4',
  S2C_Collection_Groups: 'groups*S2C_Collection_Groups.S2C_Collection_Group=1 unlockrate!double=2',
  'S2C_Collection_Groups.S2C_Collection_Group':
    'id!int32=1 name!string=2 needs!int32=3 rewardchip!int32=4 rewarddiamand!int32=5 rewardscenes!int32=6 rewardcard!int32=7 collected!bool=8 locked!bool=9 rewardautosort!int32=10 rewardprivate!int32=11',
  S2C_CollectionRates: 'collrates*S2C_CollectionRates.S2C_LevelCollRates=1',
  'S2C_CollectionRates.S2C_LevelCollRates': 'level!int32=1 weight*S2C_StartRates=2',
  S2C_StartRates: 'star!int32=1 weight!int32=2',
  S2C_Collections: 'id!int32=1 cols*S2C_Collections.S2C_Collection=2',
  'S2C_Collections.S2C_Collection':
    'id!int32=1 needs!int32=2 gets!int32=3 price?int32=4 channel!int32=5 star?int32=6',
  S2C_CollALL:
    'colls!S2C_Collections=1 autosorttime?int32=2 privatetime?int32=3 cardback?int32=4 scene?int32=5',
  C2S_Req_Collection: 'id!int32=1 userId!int64=2',
  C2S_Send_Collection: 'id!int32=1 userId!int64=2',
  C2S_Send_Chip: 'amount!int32=1 userId!int64=2',
  S2C_Levelups: 'levels*S2C_Levelups.S2C_Levelup=1 final!int64=2',
  'S2C_Levelups.S2C_Levelup': 'amount!int32=1 otherbonus?Common_IS=3',
  S2C_Icons: 'icons*S2C_Icons.S2C_Icon=1',
  'S2C_Icons.S2C_Icon': 'id!int32=1 level!int32=2 chips!int32=3 diamond!int32=4 unlocked!bool=5',
  C2S_Unlock: 'id!int32=1 type!int32=2',
  S2C_Cardbacks: 'cardbacks*S2C_Cardbacks.S2C_Cardback=1',
  'S2C_Cardbacks.S2C_Cardback':
    'id!int32=1 level!int32=2 chips!int32=3 diamond!int32=4 unlocked!bool=5 other1?int32=6 other2?string=7',
  S2C_Scenes: 'scenes*S2C_Scenes.S2C_Scene=1',
  'S2C_Scenes.S2C_Scene':
    'id!int32=1 level!int32=2 chips!int32=3 diamond!int32=4 unlocked!bool=5 other1?int32=6 other2?string=7',
  S2C_GinEffects: 'gineffect*S2C_GinEffects.S2C_GinEffect=1',
  'S2C_GinEffects.S2C_GinEffect':
    'id!int32=1 level!int32=2 chips!int32=3 diamond!int32=4 unlocked!bool=5 other1?int32=6 other2?string=7',
  S2C_OnlineBonus: 'bonus*Common_IS=1 cleartime!int32=2',
  S2C_VIPS: 'levels*S2C_VIP=1',
  S2C_VIP:
    'level!int32=1 paid!double=2 dailybonus?int32=3 giftcount?int32=4 scene?int32=5 cardback?int32=6 gineffct?int32=7 gift1?int32=8 gift2?int32=9 point!int32=10 onlinebonus?int32=11 wheels?int32=12 buying?int32=13',
  S2C_Passport:
    'opentime?int32=1 endtime?int32=2 point?int32=3 isbuy?bool=4 bonus*S2C_Passport.S2C_Passport_Bonus=5 bonusclaimed*S2C_Passport_Bonusclaimed=6 claimedall?bool=7',
  'S2C_Passport.S2C_Passport_Bonus':
    'level!int32=1 chips?int32=2 extrachips?int32=3 type?int32=4 amount?int32=5 extratype?int32=6 extraamount?int32=7',
  S2C_Passport_Bonusclaimed: 'level!int32=1 freecliam?bool=2 extrabool?bool=3',
  S2C_Pool_RummyList: 'leves*S2C_Pool_RummyList.S2C_Gin_Rummy=1',
  'S2C_Pool_RummyList.S2C_Gin_Rummy':
    'gtype!int32=1 rtype!int32=2 betmin!int64=3 betmax!int64=4 maxplayers!int32=5 roomlv!int32=6 minchips!int64=7 maxchips!int64=8 rtp!double=9 ginbonus!int32=10 undercutbonus!int32=11',
  C2S_Gin_Match: 'gtype!int32=1 rtype!int32=2 manual!bool=3 score!int32=4 bet!int32=5 roomLv!int32=6',
  S2C_Friends:
    'onlinefabovebet*S2C_Friends.S2C_Friend=1 onlinefunderbet*S2C_Friends.S2C_Friend=2 offlinefriend*S2C_Friends.S2C_Friend=3',
  'S2C_Friends.S2C_Friend': 'userinfo!S2C_Fri_UserInfo=1 roomName?string=2',
  S2C_Users: 'onlineusers*S2C_Base_UserInfo=1',
  C2S_Send_Challenge: 'match!C2S_Gin_Match=1 userId!int64=2',
  S2C_Send_Challenge: 'match!C2S_Gin_Match=1 sender!S2C_Base_UserInfo=2 matchId!int64=3',
  C2S_Gin_Res_Match: 'matchId!int64=1 res!bool=2',
  JackpotMessage: 'pool!int64=1 minus!int64=2 name?string=3 mode!string=4',
  C2S_Jackpot: 'level!int32=1 gmode!string=2 rmode!string=3 roomName!string=4 name?string=5',
  C2S_Change_Jackpot: 'jackpot!C2S_Jackpot=1 chips!int64=2 minusChips!int64=3 name?string=4',
  S2C_ALL_Jackpot: 'jackpot*JackpotMessage=1',
  C2S_Change_ALL_Jackpot: 'jackpot*JackpotMessage=1',
  S2C_Gin_Tour:
    'remiantime!int32=1 fee!int32=2 ingame!bool=3 joingame!bool=4 wins?int32=5 score?int32=6 heart?int32=7 tourid!int32=8 mylasttourid?int32=9 lasttourid?int32=10 lastremiantime?int32=11 free?int32=12',
  S2C_Gin_TourList: 'pool!int64=1 scores!int64=2 users*S2C_Gin_Tour_UserInfo=3 tourid!int32=4',
  S2C_Gin_TourGameResult:
    'tourid!int32=1 pool!int64=2 scores!int64=3 myscore?int32=4 myrank?int32=5 myheart?int32=6 cliamed?bool=7 users*S2C_Gin_Tour_UserInfo=8',
  S2C_Gin_Tour_UserInfo:
    'id!int64=1 name!string=2 icon!string=3 newicon?string=4 facebookID!string=5 vip?int32=6 score?int64=7 online?bool=8',
  S2C_Gin_TourConfig:
    'pools!int32=1 first!int32=2 second!int32=3 third!int32=4 freestart?int32=5 freeend?int32=6',
  S2C_Christmas: 'taskgroups*S2C_Taskgroup=1 starttime!int32=2 endtime!int32=3',
  S2C_Taskgroup:
    'id!int32=1 name!string=2 hard!int32=3 status!int32=4 price!int32=5 product!string=6 tasks*S2C_Task=7 reward*S2C_Reward=8',
  S2C_Reward: 'type!int32=1 count!int32=2',
  S2C_Task: 'id!int32=1 name!string=2 total!int32=3 finish?int32=4',
  S2C_Taskgroups: 'taskgroups*S2C_Taskgroup=1 starttime!int32=2 endtime!int32=3 key!string=4',
  S2C_ClaimTaskgroup: 'id!int32=1 key!string=2',
  S2C_Dotask: 'type!string=1 count!int32=2',
  S2C_Motherday: 'endtime!int32=1 flowers!int32=2 level!int32=3 upto*string=4',
  S2C_ClaimMotherday: 'reward*S2C_Reward=1 gifts!int32=2 flowers!int32=3',
  S2C_HalloweenActivity: 'endtime!int32=1 candies!int32=2 halloweenGift*HalloweenGift=3',
  HalloweenGift: 'giftId!int32=1 status!int32=2 consume!int32=3 reward*S2C_Reward=4',
  C2S_ClaimHalloweenActivity: 'giftId!int32=1',
  S2C_ClaimHalloweenActivity: 'giftId!int32=1 candies!int32=2',
  S2C_ThanksDayActivity: 'endtime!int32=1 candies!int32=2 thanksDaygift*ThanksDayGift=3',
  ThanksDayGift: 'giftId!int32=1 status!int32=2 consume!int32=3 reward*S2C_Reward=4',
  C2S_ClaimThanksDayActivity: 'giftId!int32=1',
  S2C_ClaimThanksDayActivity: 'giftId!int32=1 candies!int32=2',
  S2C_EasterActivity: 'endtime!int32=1 candies!int32=2 eastergift*EasterGift=3',
  EasterGift: 'giftId!int32=1 status!int32=2 consume!int32=3 reward*S2C_Reward=4 goldList*S2C_Reward=5',
  C2S_ClaimEasterActivity: 'giftId!int32=1',
  S2C_ClaimEasterActivity: 'giftId!int32=1 candies!int32=2 goldList*int32=3',
  S2C_GetNewYearAct:
    'endTime!int32=1 curScore?int64=2 curWinNum?int32=3 claimBoxGift?bool=4 curRankGroupId?int32=5 skinId?int32=6',
  S2C_ClaimNewYearBoxGift: 'claimBoxGift!bool=1',
  RealEstateRankInfo: 'name!string=1 faceId!string=2 score!int64=3 userId!int64=4 rank!int32=5',
  RealEstateRankReward: 'maxRank!int32=1 rewardNum!int32=2 diamondNum!int32=3 minRank!int32=4',
  S2C_OpenNewYearRank: 'curRank!int32=1 rankInfo*RealEstateRankInfo=2 rankReward*RealEstateRankReward=3',
  S2C_NewYearRewardPop:
    'rankInfo*RealEstateRankInfo=1 rankReward*RealEstateRankReward=2 curRank!int32=3 maxScore!int64=4',
  S2C_ClaimNewYearReward: 'rankReward!RealEstateRankReward=1 curRank!int32=2',
  S2C_GetDiggingAct:
    'endTime!int32=1 spadeCount?int32=2 curSceneId?int32=3 claimBoxGift?bool=4 diggingInfo*DiggingInfoMessage=5 claimInitReward?bool=6',
  S2C_ClaimInitDiggingReward: 'diggingCount!int32=1',
  DiggingInfoMessage: 'pos?int32=1 showId?int32=2 claim?bool=3',
  S2C_ClaimDiggingActBoxGift: 'claimBoxGift!bool=1',
  S2C_UnlockDiggingPos:
    'pos?int32=1 claim?bool=2 getPassKey?bool=3 addSpadeCount?int32=4 rewardId?int32=5 rewardNum?int32=6',
  S2C_GetAllAct: 'actInfo*S2C_GetAllAct.ActInfo=1',
  'S2C_GetAllAct.ActInfo': 'actId?int32=1 startTime?int32=2 endTime?int32=3',
  KeyMapMessage: 'key?int32=1 value?int32=2',
  S2C_GetValentineAct:
    'endTime?int32=1 curFlowers?int64=2 curSceneId?int32=3 claimBoxGift?bool=4 passKeyList*int32=5 flowersConsumeList*int32=6',
  S2C_ClaimValentineReward:
    'claimValentineFlower!bool=1 passKeyList*int32=2 curFlowers?int64=3 rewardId?int32=4 rewardNum?int32=5 passFlag?bool=6 tempRewardMessageList*S2C_ClaimValentineReward.TempRewardMessage=7',
  'S2C_ClaimValentineReward.TempRewardMessage': 'rewardId?int32=1 rewardNum?int32=2',
  S2C_ClaimValentineBoxGift: 'claimBoxGift!bool=1',
  S2C_GetJoyParkAct:
    'endTime?int32=1 joyCoinCount?int32=2 curSceneId?int32=3 claimBoxGift?bool=4 claimPosList*int32=5 claimInitReward?bool=6 boxCount?int32=7',
  S2C_ClaimJoyParkActActBoxGift: 'claimBoxGift!bool=1',
  S2C_UnlockJoyParkActPos:
    'pos?int32=1 claim?bool=2 rewardId?int32=3 rewardNum?int32=4 isPass?bool=5 passReward?int32=6',
  S2C_ClaimInitJoyParkActReward: 'joyCoinCount!int32=1',
  S2C_GetHotAirBallAct:
    'endTime?int32=1 mileageCount?int32=2 step?int32=3 firstScenePosMsg*HotAirBallPosMsg=4 hasStepBox?bool=5 mileageMul?int32=6 commonScenePosMsg*HotAirBallPosMsg=7 claimInitReward?bool=8 actTotalGold?int32=9 dropRate?int32=10',
  HotAirBallPosMsg: 'pos?int32=1 showId?int32=2 stopFlag?bool=3',
  S2C_HotAirBallActFly:
    'mileageCount?int32=1 flyStep?int32=2 finalStep?int32=3 hotAirBallFlyReward*HotAirBallFlyReward=4',
  HotAirBallFlyReward: 'pos?int32=1 flyReward*KeyMapMessage=2',
  S2C_ClaimHotAirActStepBox: 'claimBoxGift!bool=1 boxReward*KeyMapMessage=2',
  S2C_ClaimInitHotAirActMileage: 'mileageCount!int32=1',
  S2C_GetFeedPetAct:
    'endTime?int32=1 elementMap*KeyMapMessage=2 curUnlockPetLevel?int32=4 petFeedNumMap*KeyMapMessage=5 maxKindPet?int32=6 feedPetDetailMsg*FeedPetDetailMsg=7 refreshTime?int32=8 boxStatusMap*KeyMapMessage=9 feedPetLevelInfoMsg*FeedPetLevelInfoMsg=10 actTotalGold?int32=11 claimInitReward?bool=12',
  S2C_RefreshFeedPetInfo: 'feedPetDetailMsg*FeedPetDetailMsg=1',
  FeedPetLevelInfoMsg:
    'level?int32=1 elementMap*KeyMapMessage=2 goldLimit?int32=3 needDiamond?int32=4 singleTime?int32=5 singleGold?int32=6',
  FeedPetDetailMsg: 'id?int32=1 level?int32=2 gold?int32=3 updateTime?int32=4',
  C2S_BornFeedPet: 'petLevel?int32=1 bornType?int32=2',
  S2C_BornFeedPet: 'id?int32=1 level?int32=2 newFeedMsg?FeedPetDetailMsg=3 consumeDiamond?int32=4',
  S2C_ClaimInitFeedPetAct: 'feedPetElementMap*int32=1',
  S2C_ClaimFeedPetActBox: 'claimBoxGift!bool=1 reward*KeyMapMessage=2 posId?int32=3',
  S2C_ClaimFeedPetActGold:
    'claimGoldGift!bool=1 reward*KeyMapMessage=2 feedPetDetailMsg*FeedPetDetailMsg=3 feedPetLevel?int32=4 actTotalGold?int32=5',
  S2C_GetSnakeChessAct:
    'endTime?int32=1 curStarCount?int32=2 curDiggingCount?int32=3 boxStatusMap*KeyMapMessage=4 passReward*KeyMapMessage=5 curScene?int32=6 snakeChessInfoMsg*SnakeChessInfoMsg=7 curPos?int32=8 claimInitReward?bool=9 hasPassSceneReward?bool=10 lastPassReward*KeyMapMessage=11',
  SnakeChessInfoMsg: 'posId?int32=1 showId?int32=2',
  S2C_SnakeChessActDigging:
    'curPos?int32=1 diggingNumber?int32=2 curStarCount?int32=3 curDiggingCount?int32=4 passScene?bool=5',
  S2C_ClaimSnakeChessActBox: 'claimBoxGift!bool=1 reward*KeyMapMessage=2 posId?int32=3',
  S2C_ClaimInitSnakeChessAct: 'diggingCount!int32=1',
  S2C_ClaimSnakeChessPassScene: 'claimStatus?bool=1 passReward*KeyMapMessage=2',
  S2C_GetGoldPromotionAct:
    'endTime?int32=1 curUnlockPos?int32=2 goldPromotionBoxInfoMsgList*GoldPromotionBoxInfoMsg=3',
  GoldPromotionBoxInfoMsg:
    'id?int32=1 type?int32=2 iapId?string=3 passReward*KeyMapMessage=4 price?int32=5 vipPoint?int32=6',
  S2C_ClaimGoldPromotion: 'goldPromotionBoxInfoMsg?GoldPromotionBoxInfoMsg=1 curUnlockPos?int32=2',
  S2C_GetLevelPromotionInfo:
    'levelGoodList*S2C_GetLevelPromotionInfo.LevelPromotionMsg=1 vPointGoodList*S2C_GetLevelPromotionInfo.LevelPromotionMsg=2 chipsGoodList*S2C_GetLevelPromotionInfo.LevelPromotionMsg=3 goldPromotionBoxInfoMsg*GoldPromotionBoxInfoMsg=4',
  'S2C_GetLevelPromotionInfo.LevelPromotionMsg': 'key?int32=1 valueList*int32=2',
  S2C_GetTreasurePromotionAct:
    'endTime?int32=1 curUnlockPos?int32=2 promotionBoxInfoMsgList*TreasurePromotionBoxInfoMsg=3',
  TreasurePromotionBoxInfoMsg:
    'id?int32=1 iapId?string=2 passReward*KeyMapMessage=3 price?int32=4 vipPoint?int32=5 rebateRate?int32=6',
  S2C_GetZaduPromotionAct:
    'endTime?int32=1 curRebatePos?int32=2 promotionBoxInfoMsgList*ZaduPromotionBoxInfoMsg=3 rebateRateList*int32=4 buyGoodIdList*int32=5',
  ZaduPromotionBoxInfoMsg:
    'id?int32=1 iapId?string=2 passReward*KeyMapMessage=3 price?int32=4 vipPoint?int32=5',
};
